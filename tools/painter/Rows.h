#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Picture.h"

namespace kelvara::painter {

/// A line of a list: what to paint under which path. The word says more about the kind.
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
/// The word at that place of the row's word, or what to take instead.
std::string wordAt(const Row& row, size_t place, std::string_view missing = {});
/// The words from that place on, as one text.
std::string wordsFrom(const Row& row, size_t place);
/// A path without its folders.
std::string fileName(std::string_view path);

/// Writes a file below the folder of the art.
bool writeFile(std::string_view path, std::string_view content);

/// Frames of one size as the picture `path`, and beside it their sheet, in which they are called
/// "<name>_01.png" and so on.
bool writeSheet(std::string_view path, const std::vector<Picture>& frames);

// What a kind makes of its row. False when something can't be written.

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

/// A person of the game before a landscape, the same for the same name whatever the size.
void paintPortrait(Picture& picture, std::string_view name);
/// Lets a portrait run out at its edges, where names and lines of dialogue stand.
void fadeEdges(Picture& picture);

}  // namespace kelvara::painter
