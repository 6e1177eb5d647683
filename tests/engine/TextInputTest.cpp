#include <gtest/gtest.h>

#include "base/Host.h"
#include "engine/EditBox.h"
#include "engine/Stage.h"
#include "engine/TextField.h"

namespace kelvara {
namespace {

class TextInputTest : public testing::Test {
 protected:
  EditBox* showBox(Point at) {
    EditBox* box = stage.show(EditBox::create({260, 30}, NineSlice::create("")));
    box->setPosition(at);
    box->onEditingEnded([this] { ++ended; });
    return box;
  }
  Stage stage;
  int ended = 0;
};

TEST_F(TextInputTest, ATapStartsEditingAndReturnBackOrATapElsewhereEndsIt) {
  EditBox* box = showBox({200, 200});
  box->setPlaceholder("Name");
  EXPECT_TRUE(stage.shows("Name"));
  stage.type("lost");
  stage.tap(200, 200);
  stage.type("Zo\u00eb!\b\n");
  EXPECT_EQ(box->text(), "Zo\u00eb");
  EXPECT_EQ(ended, 1);
  stage.type("lost");
  stage.tap(200, 200);
  stage.type("\b\b");
  stage.tap(10, 10);
  EXPECT_EQ(ended, 2);
  EXPECT_EQ(box->text(), "Z");

  int backs = 0;
  stage.director().addBackHandler(this, [&] { ++backs; });
  stage.tap(200, 200);
  stage.back();
  EXPECT_EQ(ended, 3);
  EXPECT_EQ(backs, 0);
  stage.back();
  EXPECT_EQ(backs, 1);

  stage.drag({200, 200}, {200, 212});
  EXPECT_FALSE(box->isEditing()) << "a drag is for scrolling";

  stage.tap(200, 200);
  box->removeFromParent();
  EXPECT_EQ(ended, 3);
  EXPECT_EQ(stage.director().textInput(), nullptr);
}

TEST(TextInput, TheCaretFollowsTheTextAlsoInAHighBox) {
  Stage stage(Stage::With);
  EditBox* box = stage.show(EditBox::create({260, 80}, nullptr));
  box->setPosition(200, 200);
  box->setFontColour(kWhite);
  box->setText("I");
  stage.tap(200, 200);
  const auto inked = [&](int from, int to) {
    const Picture picture = stage.screen();
    int count = 0;
    for (int x = from; x < to; ++x)
      for (int y = 0; y < picture.height; ++y) count += picture.at(x, y)[0] > 100;
    return count;
  };
  EXPECT_GT(inked(70, 100), 2 * 24) << "the letter and the caret";
  EXPECT_EQ(inked(100, 330), 0);
}

TEST_F(TextInputTest, LimitsAreInCharactersAndNumericBoxesTakeDigits) {
  EditBox* box = showBox({200, 200});
  box->setMaxLength(3);
  stage.tap(200, 200);
  stage.type("\u4e2d\u6587\u5b57\u7b26");
  EXPECT_EQ(box->text(), "\u4e2d\u6587\u5b57");

  box->setMaxLength(0);
  box->setText("");
  box->insertText("\ta\x1b\u0085b\r");
  EXPECT_EQ(box->text(), "ab") << "control characters are dropped";

  EditBox* number = showBox({200, 300});
  number->setInputMode(EditBox::InputMode::Numeric);
  stage.tap(200, 300);
  stage.type("-1a2.5");
  EXPECT_EQ(number->text(), "125");

  number->setPassword(true);
  EXPECT_TRUE(stage.shows("***"));
  EXPECT_EQ(number->text(), "125");
}

TEST_F(TextInputTest, AnEmojiMadeOfSeveralIsDeletedAsOne) {
  EditBox* box = showBox({200, 200});
  stage.tap(200, 200);
  for (const char* last :
       {"\u00eb", "👩‍👩‍👧", "👍🏽", "❤️", "1️⃣", "🇵🇱", "🏴󠁧󠁢󠁳󠁣󠁴󠁿"}) {
    box->setText("🇩🇪👍" + std::string(last));
    stage.type("\b");
    EXPECT_EQ(box->text(), "🇩🇪👍") << last;
  }
}

TEST_F(TextInputTest, AFieldStoresOneTextAndMayShowAnother) {
  TextField* field = stage.show(TextField::create("Account", "", 24));
  field->setColour({1, 1, 1});
  field->setPlaceholderColour({2, 2, 2});
  EXPECT_EQ(field->text(), "Account");
  EXPECT_EQ(field->colour(), (Colour{2, 2, 2}));
  field->attach();
  stage.type("\u00e4\tb");
  EXPECT_EQ(field->input(), "\u00e4b");
  EXPECT_EQ(field->text(), "\u00e4b");
  EXPECT_EQ(field->colour(), (Colour{1, 1, 1}));
  field->setInput(field->input(), "**");
  EXPECT_EQ(field->text(), "**");
  stage.type("\b\b\b");
  EXPECT_EQ(field->text(), "Account");
  stage.type("\nx");
  EXPECT_FALSE(field->isAttached());
  EXPECT_EQ(field->input(), "");
}

TEST_F(TextInputTest, TheHostHearsWhenToOpenAndCloseWhichKeyboard) {
  struct Listener : Host {
    void openKeyboard(Keyboard kind) override {
      constexpr const char* kNames[] = {"text ", "number ", "password "};
      heard += kNames[static_cast<int>(kind)];
    }
    void closeKeyboard() override { heard += "close "; }
    std::string heard;
  };
  Installed<Host, Listener> host;
  EditBox* box = showBox({200, 200});
  stage.tap(200, 200);
  box->setInputMode(EditBox::InputMode::Numeric);
  stage.tap(200, 200);  // the user has closed the keyboard
  box->setPassword(true);
  stage.tap(200, 200);
  stage.type("\n");
  TextField* field = stage.show(TextField::create("Account", "", 24));
  field->attach();
  field->removeFromParent();
  EXPECT_EQ(host->heard, "text number password close text close ");
}

TEST_F(TextInputTest, AFieldThatEndsOffStageGetsNoMoreKeys) {
  TextField::create("Account", "", 24)->attach();
  stage.frame();
  EXPECT_EQ(stage.director().textInput(), nullptr);
}

}  // namespace
}  // namespace kelvara
