#include "tools/battle/BattleProgram.h"

#include <rapidjson/error/en.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <optional>
#include <sstream>

#include "base/Files.h"
#include "base/Log.h"
#include "config/Tables.h"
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

/// The name of a member of `given` that `known` lacks, at any depth; empty when there is none.
std::string oddMember(const rapidjson::Value& given, const rapidjson::Value& known) {
  std::string odd;
  if (given.IsArray() && known.IsArray())
    for (rapidjson::SizeType i = 0; odd.empty() && i < std::min(given.Size(), known.Size()); ++i)
      odd = oddMember(given[i], known[i]);
  if (given.IsObject() && known.IsObject())
    for (auto one = given.MemberBegin(); odd.empty() && one != given.MemberEnd(); ++one) {
      const auto same = known.FindMember(one->name);
      odd = same == known.MemberEnd() ? one->name.GetString() : oddMember(one->value, same->value);
    }
  return odd;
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
  rapidjson::Document known;
  parseJson(known, createToJson(setup));
  if (const std::string odd = oddMember(json, known); !odd.empty())
    return fmt::format("the set-up has an unknown member: \"{}\"", odd);
  if (setup.build != "normal" && setup.build != "defence" && setup.build != "expedition")
    return fmt::format("\"build\" can't be \"{}\"", setup.build);
  return std::nullopt;
}

/// Passes on what the loaders log about broken files (these lines begin with the path) and about
/// odd values (these lines quote them). Missing files aren't reported: their tables are just empty.
struct Complaints : Log {
  explicit Complaints(std::ostream& errors) : errors(errors) {}
  void write(std::string_view line) override {
    const std::string_view file = line.substr(0, line.find(' '));
    if (line.find('"') != line.npos || Files::instance().exists(file))
      errors << "battle: " << line << '\n';
  }

  std::ostream& errors;
};

/// Reports what the set-up names but the tables lack; the battle is played without it.
void tellMissing(const BattleInputs& setup, std::ostream& errors) {
  const auto need = [&](const char* kind, int32_t id, const void* record) {
    if (id > 0 && !record) errors << fmt::format("battle: there is no {} {}\n", kind, id);
  };
  const auto needCard = [&](Card card) {
    need("inscription", card.inscription, tables().getSkillConfig(card.inscription));
    need("rune", card.rune, tables().getSkillConfig(card.rune));
    need("skin", card.skin, tables().getSkinConfig(card.skin));
    need("card", card.id, tables().getCardConfig(card.id));
    card.inscription = card.rune = 0;  // these are skills too, but were checked above
    for (const int32_t id : card.getSkills()) need("skill", id, tables().getSkillConfig(id));
  };
  for (const auto* side : {&setup.playerInfoDown, &setup.playerInfoUp}) {
    need("strategy", side->strategy.id, tables().getStrategyConfig(side->strategy.id));
    for (const Card& card : side->cards) needCard(card);
  }
  for (const ExtraCard& card : setup.specialInfo.extraCards)
    needCard({.id = card.id,
              .stars = card.star,
              .inscription = card.ins,
              .rune = card.rune,
              .skin = card.skin});
}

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
  Installed<Log, Complaints> log(errors);
  BattleInputs setup;
  if (const auto fault = readSetup(options->setup, setup)) return fail(*fault);

  Installed<Files> files;
  files->setResourcePath(std::filesystem::absolute(options->data).string());
  ConfigManager::instance().loadConfig("");
  if (tables().all().cards.empty()) return fail(fmt::format("{} has no cards", options->data));
  tellMissing(setup, errors);

  options->json ? printJson(setup, out) : printStory(setup, out);
  return out.flush() ? 0 : fail("can't write the output");
}

}  // namespace kelvara
