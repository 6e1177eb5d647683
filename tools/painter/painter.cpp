// Fills the folder that the game reads: painter SAMPLE FOLDER. It paints what the lists in
// SAMPLE/art name and copies the rest of SAMPLE. Only what is new or changed is made; what is no
// longer there is removed. A folder that others have filled is left alone.

#include <fmt/ranges.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <thread>

#include "base/Files.h"
#include "tools/painter/Rows.h"

namespace kelvara::painter {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view kListFolder = "art";

constexpr struct {
  std::string_view kind;
  bool (*make)(const Row&);
} kMakers[] = {
    {"font", paintFont},           {"digits", paintFont},       {"frames", paintFrames},
    {"particles", paintParticles}, {"skeleton", paintSkeleton}, {"person", paintPerson},
    {"scene", paintScene},         {"sound", makeSound},        {"effect", paintEffect},
};

/// Changes with the program, so that a changed painter paints everything again.
std::string styleLine() {
  std::ifstream program("/proc/self/exe", std::ios::binary);
  const std::string content(std::istreambuf_iterator<char>(program), {});
  return fmt::format("style {:x}", std::hash<std::string>()(content));
}

std::string folder;
/// Collects the files of the row that this thread is making.
thread_local std::vector<std::string>* written = nullptr;

/// What an earlier run painted: the row, and the files that came of it.
struct Painted {
  std::string row;
  std::vector<std::string> files;
};

using PaintedFiles = std::map<std::string, Painted>;

PaintedFiles readPainted(const std::string& file) {
  PaintedFiles painted;
  std::ifstream in(file);
  std::string line;
  std::getline(in, line);
  const bool sameStyle = line == styleLine();
  while (std::getline(in, line)) {
    const std::string path = line.substr(0, line.find('\t'));
    Painted& one = painted[path];
    if (sameStyle) one.row = line;
    std::getline(in, line);
    std::istringstream files(line);
    for (std::string name; std::getline(files, name, '\t');) one.files.push_back(name);
  }
  return painted;
}

bool complain(std::string_view place, std::string_view fault) {
  std::cerr << place << ": " << fault << '\n';
  return false;
}

/// "<x> <y> <width> <height> <kind> <word>"
Row readDetail(const std::string& cell) {
  Row detail;
  std::istringstream in(cell);
  in >> detail.x >> detail.y >> detail.width >> detail.height >> detail.kind >> std::ws;
  std::getline(in, detail.word);
  return detail;
}

Row readRow(const std::string& line) {
  Row row;
  std::string width, height;
  std::istringstream cells(line);
  for (std::string* cell : {&row.path, &width, &height, &row.kind, &row.word})
    std::getline(cells, *cell, '\t');
  row.width = std::atoi(width.c_str());
  row.height = std::atoi(height.c_str());
  for (std::string cell; std::getline(cells, cell, '\t');) row.details.push_back(readDetail(cell));
  return row;
}

bool make(const Row& row) {
  if (isPicture(row.kind)) return paintPicture(row);
  for (const auto& maker : kMakers)
    if (maker.kind == row.kind) return maker.make(row);
  return false;
}

/// The line that stands for a copied file in the list of what was made.
std::string copyLine(std::string_view path, std::string_view content) {
  return fmt::format("{}\t{}\t{:x}\tcopy\t", path, content.size(),
                     std::hash<std::string_view>()(content));
}

bool copyFiles(const fs::path& from, const PaintedFiles& before, PaintedFiles& now) {
  for (const auto& entry : fs::recursive_directory_iterator(from)) {
    if (!entry.is_regular_file() || entry.path().parent_path() == from / kListFolder) continue;
    // The game's tables are in `data` here, but go to the top of the game's folder.
    std::string path = fs::relative(entry.path(), from).generic_string();
    if (path.starts_with("data/")) path.erase(0, 5);
    if (now.contains(path))
      return complain(entry.path().string(), "a row or another sample file already makes " + path);
    std::ifstream in(entry.path(), std::ios::binary);
    const std::string content(std::istreambuf_iterator<char>(in), {});
    Painted painted{copyLine(path, content), {}};
    const auto old = before.find(path);
    written = &painted.files;
    if (old != before.end() && old->second.row == painted.row)
      painted = old->second;
    else if (!writeFile(path, content))
      return complain(entry.path().string(), "it can't be copied");
    now[path] = std::move(painted);
  }
  return true;
}

/// A row that has to be made, and where it is listed.
struct Job {
  std::string place;
  Row row;
  Painted& painted;
};

/// Enters the rows of a list in `now`; those that are new or changed become jobs.
bool readList(const fs::path& list, const PaintedFiles& before, PaintedFiles& now,
              std::vector<Job>& jobs) {
  std::ifstream in(list);
  if (!in) return complain(list.string(), "it can't be read");
  std::string line;
  for (int number = 1; std::getline(in, line); ++number) {
    if (line.empty() || line[0] == '#') continue;
    const std::string place = fmt::format("{}:{}", list.string(), number);
    const Row row = readRow(line);
    const auto [entry, isNew] = now.emplace(row.path, Painted{line, {}});
    if (!isNew) return complain(place, row.path + " is listed twice");
    if (const auto old = before.find(row.path); old != before.end() && old->second.row == line)
      entry->second = old->second;
    else
      jobs.push_back({place, row, entry->second});
  }
  return true;
}

bool paintLists(const fs::path& lists, const PaintedFiles& before, PaintedFiles& now) {
  std::vector<Job> jobs;
  for (const auto& entry : fs::directory_iterator(lists))
    if (entry.path().extension() == ".tsv" && !readList(entry.path(), before, now, jobs))
      return false;

  std::atomic<size_t> next = 0;
  std::atomic<bool> allMade = true;
  const auto work = [&] {
    for (size_t i; allMade && (i = next++) < jobs.size();) {
      const Job& job = jobs[i];
      written = &job.painted.files;
      if (!staysBelow(job.row.path) || !make(job.row))
        allMade = complain(job.place, job.row.path + " can't be made");
    }
  };
  std::vector<std::thread> helpers;
  for (unsigned i = 1; i < std::thread::hardware_concurrency(); ++i) helpers.emplace_back(work);
  work();
  for (std::thread& helper : helpers) helper.join();
  return allMade;
}

bool run(const fs::path& sample) {
  const std::string listFile = folder + "/.painted", mark = folder + "/.painter";
  if (fs::exists(folder) && !fs::is_empty(folder) && !fs::exists(listFile) && !fs::exists(mark))
    return complain(
        folder,
        "it holds files that aren't the painter's; to play with them, use './play --data DIR'");
  if (!saveFile(mark, "This folder is the painter's.\n"))
    return complain(folder, "it can't be written");
  // A run that failed or was interrupted may have left files that are no longer wanted, so
  // everything is made again.
  if (!fs::exists(listFile))
    for (const auto& entry : fs::directory_iterator(folder))
      if (entry.path() != mark) fs::remove_all(entry);
  const auto before = readPainted(listFile);
  fs::remove(listFile);  // until this run has succeeded
  PaintedFiles now;
  if (!paintLists(sample / kListFolder, before, now) || !copyFiles(sample, before, now))
    return false;

  std::set<std::string> kept;
  std::string list = styleLine() + "\n";
  for (const auto& [path, painted] : now) {
    for (const std::string& file : painted.files)
      if (!kept.insert(file).second)
        return complain(file, "rows or sample files make it more than once");
    list += fmt::format("{}\n{}\n", painted.row, fmt::join(painted.files, "\t"));
  }
  for (const auto& [path, painted] : before)
    for (const std::string& file : painted.files)
      if (!kept.contains(file)) fs::remove(folder + "/" + file);
  return saveFile(listFile, list);
}

}  // namespace

std::vector<std::string> split(std::string_view text) {
  std::vector<std::string> words;
  std::istringstream in{std::string(text)};
  for (std::string word; in >> word;) words.push_back(word);
  return words;
}

std::string wordAt(const Row& row, size_t place, std::string_view missing) {
  const auto words = split(row.word);
  return place < words.size() ? words[place] : std::string(missing);
}

std::string wordsFrom(const Row& row, size_t place) {
  const auto words = split(row.word);
  return fmt::format("{}",
                     fmt::join(words.begin() + std::min(place, words.size()), words.end(), " "));
}

std::string fileName(std::string_view path) {
  return std::string(path.substr(path.rfind('/') + 1));
}

bool writeFile(std::string_view path, std::string_view content) {
  written->emplace_back(path);
  return saveFile(fmt::format("{}/{}", folder, path), content);
}

}  // namespace kelvara::painter

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "Usage: painter SAMPLE FOLDER\n";
    return 2;
  }
  kelvara::painter::folder = arguments[2];
  return kelvara::painter::run(arguments[1]) ? 0 : 1;
}
