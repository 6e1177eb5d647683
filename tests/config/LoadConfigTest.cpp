#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ConfigManager.h"
#include "config/ItemDesc.h"
#include "config/ShopLookupInfo.h"
#include "tests/base/LogLines.h"

namespace kelvara {
namespace {

TEST(LoadConfig, RunsToItsEndWhateverTheFilesHold) {
  struct SameFiles : TestFiles {
    std::optional<std::string> read(std::string_view) override { return content; }
    std::optional<std::string> content;
  } files;
  Installed<Log, LogLines> complaints;
  const std::optional<std::string> contents[] = {
      {},      "",   "<Any",         "<Any><Bag max='1'/><Card id=", "<Any/>", "<CardRoot/>",
      "[1,2]", "{}", "\xff\xfe\x01", std::string("<A>\0</A>", 8)};
  ConfigTables old;
  old.cards.emplace_back().id = 7;
  old.tips = {"old"};
  for (const auto& content : contents) {
    files.content = content;
    Installed<ConfigManager> config(old);
    Installed<ItemDesc> last;
    last->crystalDesc = "old";
    config->loadConfig("");
    EXPECT_EQ(config->getCardConfig(7), nullptr) << content.value_or("missing");
    EXPECT_TRUE(config->all().tips.empty()) << content.value_or("missing");
    EXPECT_EQ(last->crystalDesc, "") << content.value_or("missing");
  }
}

TEST(LoadConfig, LeavesNothingOfTheRunBefore) {
  TestFiles files;
  Installed<Log, LogLines> complaints;
  for (const std::string set : {"1", "2"}) {
    const auto add = [&](const char* name, const std::string& content) {
      files[set + "/" + name] = content;
    };
    const std::string id = " id='" + set + "' ID='" + set + "' ";
    add("config/CardBaseInfo.xml", "<CardRoot><C" + id + "/></CardRoot>");
    add("config/CardSkill.xml", "<SkillRoot><S" + id + "Name='Skill " + set + "'/></SkillRoot>");
    add("config/Inscription.xml", "<A><InscriptionList><Inscription" + id + "rare='" + set +
                                      "'/></InscriptionList>"
                                      "<ConflictSkills><ConflictArray/></ConflictSkills></A>");
    add("config/Rune.xml", "<A><RuneList><Rune" + id + "/></RuneList></A>");
    add("config/Skin.xml", "<A><SkinList><Skin" + id + "/></SkinList></A>");
    add("config/Strategy.xml", "<A><Strategy" + id + "/></A>");
    add("config/ShopLookupInfo.xml", "<A><SlotShop><c v='" + set + "'/></SlotShop></A>");
  }
  Installed<ConfigManager> config, fresh;
  config->loadConfig("1/");
  EXPECT_EQ(config->getInscriptionConfig(1)->name, "Skill 1");
  config->loadConfig("2/");
  fresh->loadConfig("2/");
  EXPECT_EQ(config->all(), fresh->all());
  EXPECT_EQ(config->getInscriptionConfig(2)->name, "Skill 2");
  EXPECT_FALSE(ShopLookupInfo::instance().isInSlotShop(1, 0));
  EXPECT_TRUE(ShopLookupInfo::instance().isInSlotShop(2, 0));
}

}  // namespace
}  // namespace kelvara
