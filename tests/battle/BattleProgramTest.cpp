#include <gmock/gmock.h>

#include <sstream>

#include "base/Json.h"
#include "tests/base/TempFolder.h"
#include "tools/battle/BattleProgram.h"
#include "tools/battle/BattleRun.h"

namespace kelvara {
namespace {

using testing::EndsWith;
using testing::HasSubstr;

struct Result {
  int status;
  std::string out, errors;
};

Result run(const std::vector<std::string>& arguments) {
  std::ostringstream out, errors;
  const int status = battleProgram(arguments, out, errors);
  return {status, out.str(), errors.str()};
}

const std::string kData = PROJECT_DIR "/sample/data";
const std::string kDuel = PROJECT_DIR "/sample/battles/duel.json";

TEST(BattleProgram, TellsWhoDoesWhatToWhom) {
  const Result result = run({"--data", kData, kDuel});
  EXPECT_EQ(result.errors, "");
  EXPECT_THAT(result.out,
              HasSubstr("Turn 3, down side\n"
                        "    Brann (down) enters the field with attack 70 and HP 364\n"));
  EXPECT_THAT(result.out, HasSubstr("  Brann (down) attacks the player\n"
                                    "    the up player: HP 630 (-70)\n"));
  EXPECT_THAT(result.out, HasSubstr(") falls\n"));
  EXPECT_THAT(result.out, HasSubstr(" side wins in turn "));

  const Result conjurers = run({"--data", kData, PROJECT_DIR "/sample/battles/conjurers.json"});
  EXPECT_THAT(conjurers.out, HasSubstr("  Thessa (down) conjures Sprite (down)\n"
                                       "    Sprite (down) enters the field with attack 175"));
}

TEST(BattleProgram, SaysWhichCardsThereAreNot) {
  TempFolder folder;
  const std::vector<std::string> duel = {"--json", "--data", folder / ".", kDuel};
  const Result none = run(duel);
  EXPECT_EQ(none.status, 1);
  EXPECT_EQ(none.out, "");
  EXPECT_THAT(none.errors, EndsWith("has no cards\n"));

  folder.write("config/CardBaseInfo.xml", "<CardRoot><Card ID=");
  EXPECT_THAT(run(duel).errors, AllOf(HasSubstr("config/CardBaseInfo.xml can't be read"),
                                      HasSubstr("battle: there is no card 17\n")));

  BattleInputs odd;
  odd.playerInfoUp.cards = {{.id = 1, .rune = 98}, {.id = 99}};
  const Result played = run({"--data", kData, folder.write("odd.json", createToJson(odd))});
  EXPECT_EQ(played.errors, "battle: there is no rune 98\nbattle: there is no card 99\n");
  EXPECT_EQ(played.status, 0);
}

TEST(BattleProgram, SaysWhatIsWrongWithItsArguments) {
  TempFolder folder;
  BattleInputs odd;
  odd.build = "siege";
  odd.playerInfoUp.cards.resize(2);
  std::string misspelt = createToJson(odd);
  misspelt.insert(misspelt.rfind("\"uid\""), R"("Rune":7,)");
  const std::pair<std::vector<std::string>, const char*> cases[] = {
      {{kDuel}, "SETUP.json\n"},
      {{"--data", kData, "--jsn", kDuel}, "SETUP.json\n"},
      {{"--data", kDuel, kDuel}, "is no folder\n"},
      {{"--data", kData, folder / "none.json"}, "none.json\n"},
      {{"--data", kData, kData}, "line 1: The document is empty.\n"},
      {{"--data", kData, folder.write("cut.json", "{\n\"playerinfodown\":")},
       "cut.json, line 2: Invalid value.\n"},
      {{"--data", kData, folder.write("other.json", R"({"playerinfodown":7})")},
       "is no battle set-up\n"},
      {{"--data", kData, folder.write("deep.json", std::string(1'000'000, '['))},
       "line 1: Invalid value.\n"},
      {{"--data", kData, folder.write("more.json", misspelt)}, "unknown member: \"Rune\"\n"},
      {{"--data", kData, folder.write("odd.json", createToJson(odd))}, "can't be \"siege\"\n"},
  };
  for (const auto& [arguments, message] : cases) {
    const Result result = run(arguments);
    EXPECT_NE(result.status, 0) << message;
    EXPECT_EQ(result.out, "");
    EXPECT_THAT(result.errors, EndsWith(message));
  }
}

}  // namespace
}  // namespace kelvara
