// Loading all tables and texts, from data of realistic size, against the XML libraries merely
// parsing the same files. The aim is at most 1.4 times as long.

#include <malloc.h>

#include <map>
#include <sstream>

#include "base/Files.h"
#include "base/Xml.h"
#include "bench/Ratio.h"
#include "config/ConfigManager.h"
#include "config/TextStrings.h"

namespace kelvara {
namespace {

/// The sample data, with some elements repeated under new ids until there are enough of them.
class RealSize : public Files {
 public:
  RealSize() {
    Installed<Files, Recorder> sample;
    load();
    contents_ = std::move(sample->contents);
    repeat("config/CardBaseInfo.xml", "Card", "ID", 1000);
    repeat("config/CardSkill.xml", "Skill", "ID", 3000);
    repeat("config/LevelInfo.xml", "Story", "id", 2000);
    repeat("fonts/TextStrings.xml", "strings", "key", 10'000);
  }

  std::optional<std::string> read(std::string_view path) override {
    if (blank_) return path.ends_with(".xml") ? "<Root/>" : "[]";
    return contents_.find(path)->second;
  }

  static void load() {
    TextStrings::init();
    ConfigManager::instance().loadConfig("");
  }
  void emptyTables() {
    blank_ = true;
    load();
    blank_ = false;
  }
  /// Parses each XML file with the library that `load` uses for it.
  void parse() {
    for (const auto& [path, content] : contents_) {
      if (path == "config/CardBaseInfo.xml" || path == "config/CardSkill.xml")
        benchmark::DoNotOptimize(util::load_pugixml(path));
      else if (path.ends_with(".xml"))
        benchmark::DoNotOptimize(util::load_xml(path));
    }
  }

 private:
  using Contents = std::map<std::string, std::string, std::less<>>;

  struct Recorder : Files {
    Recorder() { setResourcePath(PROJECT_DIR "/sample/data/"); }
    std::optional<std::string> read(std::string_view path) override {
      return contents[std::string(path)] = Files::read(path).value();
    }
    Contents contents;
  };

  void repeat(const std::string& path, const char* name, const char* key, int count) {
    pugi::xml_document document;
    document.load_string(contents_[path].c_str());
    pugi::xml_node root = document.document_element();
    std::vector<pugi::xml_node> rows;
    for (pugi::xml_node row : root.children(name)) rows.push_back(row);
    for (int i = static_cast<int>(rows.size()); i < count; ++i)
      root.append_copy(rows[i % rows.size()]).attribute(key).set_value(100'000 + i);
    std::ostringstream text;
    document.save(text, " ");
    contents_[path] = text.str();
  }

  Contents contents_;
  bool blank_ = false;
};

void LoadTables(benchmark::State& state) {
  Installed<Files, RealSize> files;
  compare(state, RealSize::load, [&] { files->parse(); }, [&] { files->emptyTables(); });
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond)->Iterations(15);

/// After a logout or a patch the old tables have to be freed as well.
void ReloadTables(benchmark::State& state) {
  Installed<Files, RealSize> files;
  compare(state, RealSize::load, [&] { files->parse(); });
}
BENCHMARK(ReloadTables)->Unit(benchmark::kMillisecond)->Iterations(15);

}  // namespace
}  // namespace kelvara

int main(int argc, char** argv) {
  // The heap keeps its pages. Otherwise whichever side happens to hand them back to the system
  // pays more for getting them again than for all its work.
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
  mallopt(M_MMAP_THRESHOLD, 1 << 25);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
