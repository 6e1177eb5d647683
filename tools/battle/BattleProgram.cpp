#include "tools/battle/BattleProgram.h"

#include <rapidjson/error/en.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <optional>
#include <sstream>

#include "base/Files.h"
#include "base/Log.h"
#include "config/ConfigManager.h"
#include "tools/battle/Teller.h"

namespace kelvara {
namespace {

struct Options {
  bool json = false;
  std::string data, setup;
};

std::optional<Options> optionsOf(std::span<const std::string> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    if (arguments[i] == "--json") {
      options.json = true;
    } else if (arguments[i] == "--data" && i + 1 < arguments.size()) {
      options.data = arguments[++i];
    } else if (options.setup.empty() && !arguments[i].starts_with("--")) {
      options.setup = arguments[i];
    } else {
      return std::nullopt;
    }
  }
  if (options.data.empty() || options.setup.empty()) return std::nullopt;
  return options;
}

/// What is wrong, or nothing.
std::optional<std::string> readSetup(const std::string& path, BattleInputs& setup) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return fmt::format("can't read {}", path);
  std::ostringstream text;
  text << file.rdbuf();
  rapidjson::Document json;
  if (!parseJson(json, text.view()))
    return fmt::format("{}, line {}: {}", path,
                       std::ranges::count(text.view().substr(0, json.GetErrorOffset()), '\n') + 1,
                       rapidjson::GetParseError_En(json.GetParseError()));
  if (!parseFromJson(setup, json)) return fmt::format("{} is no battle set-up", path);
  if (setup.build != "normal" && setup.build != "defence" && setup.build != "expedition")
    return fmt::format("\"build\" can't be \"{}\"", setup.build);
  return std::nullopt;
}

/// Passes on what the loaders say of broken files, each line after its path. A missing file is just
/// an empty table.
struct Complaints : Log {
  explicit Complaints(std::ostream& errors) : errors(errors) {}
  void write(std::string_view line) override {
    const std::string_view file = line.substr(0, line.find(' '));
    if (Files::instance().exists(file)) errors << "battle: " << line << '\n';
  }

  std::ostream& errors;
};

void printJson(const BattleInputs& setup, std::ostream& out) {
  BattleRun run([&](const BattleRun& battle, const GameEvent& event) {
    out << eventLine(battle, event) << '\n';
  });
  run.start(setup);
  run.finish();
  out << endLine(run) << '\n';
}

void printStory(const BattleInputs& setup, std::ostream& out) {
  Teller teller(out);
  BattleRun run(
      [&](const BattleRun& battle, const GameEvent& event) { teller.tell(battle, event); });
  run.start(setup);
  run.finish();
  teller.tellEnd(run);
}

}  // namespace

int battleProgram(std::span<const std::string> arguments, std::ostream& out, std::ostream& errors) {
  const auto fail = [&](std::string_view message, int status = 1) {
    errors << "battle: " << message << '\n';
    return status;
  };
  const std::optional<Options> options = optionsOf(arguments);
  if (!options) return fail("usage: battle [--json] --data DIR SETUP.json", 2);
  if (std::error_code unknown; !std::filesystem::is_directory(options->data, unknown))
    return fail(fmt::format("{} is no folder", options->data));
  BattleInputs setup;
  if (const auto fault = readSetup(options->setup, setup)) return fail(*fault);

  Installed<Log, Complaints> log(errors);
  Installed<Files> files;
  files->setResourcePath(std::filesystem::absolute(options->data).string());
  ConfigManager::instance().loadConfig("");

  options->json ? printJson(setup, out) : printStory(setup, out);
  return out.flush() ? 0 : fail("can't write");
}

}  // namespace kelvara
