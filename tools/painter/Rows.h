#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Picture.h"

namespace kelvara::painter {

/// A line of an art list: the file to make, and its kind. `word` holds the words that the kind
/// takes as its arguments.
struct Row {
  std::string path;
  int width = 0, height = 0;
  std::string kind, word;
  /// Pictures that are painted over this one, each with its lower left corner at its `x` and `y`.
  std::vector<Row> details = {};
  int x = 0, y = 0;
};

/// The words of a text.
std::vector<std::string> split(std::string_view text);
/// The word at that place of `row.word`, or `missing` when there is none.
std::string wordAt(const Row& row, size_t place, std::string_view missing = {});
/// The words from that place on, as one text.
std::string wordsFrom(const Row& row, size_t place);
/// A path without its folders.
std::string fileName(std::string_view path);

/// `path` is relative to the folder that is being filled.
bool writeFile(std::string_view path, std::string_view content);

/// Writes frames of one size as one picture, `path`, and beside it their sheet, which names them
/// "<name>_01.png" and so on.
bool writeSheet(std::string_view path, const std::vector<Picture>& frames);

// Each makes what rows of its kinds ask for. False for a wrong row, or when writing fails.

bool paintPicture(const Row& row);
bool paintFont(const Row& row);
bool paintFrames(const Row& row);
bool paintEffect(const Row& row);
bool paintParticles(const Row& row);
bool paintSkeleton(const Row& row);
bool paintPerson(const Row& row);
bool paintScene(const Row& row);
bool makeSound(const Row& row);

/// Whether `paintPicture` knows the kind.
bool isPicture(std::string_view kind);

/// A character in front of a landscape. The same name gives the same portrait at any size.
void paintPortrait(Picture& picture, std::string_view name);
/// Fades a portrait out at its edges, where names and lines of dialogue stand.
void fadeEdges(Picture& picture);

}  // namespace kelvara::painter
