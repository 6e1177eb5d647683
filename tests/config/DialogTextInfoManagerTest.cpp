#include <gtest/gtest.h>

#include "TestFiles.h"
#include "base/Settings.h"
#include "config/DialogTextInfoManager.h"
#include "config/ItemDesc.h"

namespace kelvara {
namespace {

TEST(DialogTextInfoManagerTest, RemembersHowFarTheStoryWasRead) {
  TestFiles files{{{"dialogues", R"(<Any>
      <DialogText id="3"><sentence icon="7" text="Who?" dubbing="v1"/>
        <sentence side="1" text="Me."/></DialogText><DialogText id="3"/></Any>)"}}};
  Installed<Settings> settings;
  DialogTextInfoManager dialogues;
  dialogues.load("dialogues");
  EXPECT_EQ(*dialogues.getDialogText(3),
            (DialogTextInfo{3, {{7, true, "Who?", "v1"}, {0, false, "Me.", ""}}}));
  EXPECT_EQ(dialogues.getDialogText(4), nullptr);

  dialogues.saveDialogProcess(12);
  dialogues.saveDialogProcess(10'000);
  for (const auto& [id, read] :
       std::map<int32_t, bool>{{-1, false}, {0, true}, {12, true}, {13, false}, {10'000, false}})
    EXPECT_EQ(dialogues.isDialogRead(id), read) << id;
  dialogues.saveDialogProcess(5);
  EXPECT_FALSE(dialogues.isDialogRead(12));
}

TEST(ItemDescTest, ReadsTheDescriptions) {
  TestFiles files{{{"items", R"(<Any><TLWDesc><DescText text="ap"/></TLWDesc><CrystalDesc/>
      <EvolvePillDesc><DescText text="one"/><DescText text="two"/></EvolvePillDesc></Any>)"}}};
  ItemDesc items;
  items.jingliwanDesc = "old";
  items.festivalMoneyDesc = {"old"};
  items.load("items");
  EXPECT_EQ(items.tiliwanDesc, "ap");
  EXPECT_EQ(items.jingliwanDesc + items.crystalDesc, "");
  EXPECT_EQ(items.evolvePillDesc, (std::vector<std::string>{"one", "two"}));
  EXPECT_TRUE(items.festivalMoneyDesc.empty());
}

}  // namespace
}  // namespace kelvara
