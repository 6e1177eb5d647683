#include <gtest/gtest.h>

#include "tests/game/GameStage.h"
#include "ui/kit/CursorTextField.h"
#include "ui/kit/Elements.h"

namespace kelvara {
namespace {

class CursorTextFieldTest : public testing::Test {
 protected:
  explicit CursorTextFieldTest(Stage::Pictures pictures = Stage::Without) : game(pictures) {
    Elements().build(&game.scene(), picture("UI/Common/input_bg.png", {340, 300}));
    field = stage.show(CursorTextField::textFieldWithPlaceHolder("Name", "", 24, {102, 75, 45}));
    field->setColour(kBrown);
    field->setAnchorPoint(0, 0.5f);
    field->setPosition(200, 300);
    field->setDesignedSize({230, 30});
  }
  const Node* cursor() const { return field->children()[0]; }
  std::string typed(std::string_view text) {
    stage.tap(210, 300);
    stage.type(text);
    return field->input();
  }

  GameStage game;
  Stage& stage = game.stage;
  CursorTextField* field;
};

struct CursorTextFieldPictures : CursorTextFieldTest {
  CursorTextFieldPictures() : CursorTextFieldTest(Stage::With) {}
};

TEST_F(CursorTextFieldTest, ATapOpensTheKeyboardAndOneElsewhereClosesIt) {
  stage.type("x");
  EXPECT_EQ(field->text(), "Name");
  stage.drag({210, 300}, {231, 300});
  EXPECT_FALSE(field->isAttached());
  stage.tap(425, 310);
  EXPECT_TRUE(field->isAttached());
  EXPECT_TRUE(cursor()->isVisible());
  stage.type("a\tb");
  EXPECT_EQ(field->text(), "ab");
  EXPECT_EQ(cursor()->position().x, field->contentSize().width);
  stage.drag({10, 10}, {10, 100});
  EXPECT_TRUE(field->isAttached());
  stage.tap(10, 10);
  EXPECT_FALSE(field->isAttached());
  EXPECT_FALSE(cursor()->isVisible());
  EXPECT_EQ(typed("\b\b"), "");
  EXPECT_EQ(field->text(), "Name");
  EXPECT_EQ(cursor()->position().x, 0);
  field->setTouchClear(true);
  typed("old");
  EXPECT_EQ(typed("new\n"), "new");
  EXPECT_FALSE(field->isAttached());
}

TEST_F(CursorTextFieldTest, ALineFeedInAPastedTextEndsIt) {
  typed("a");
  stage.director().insertText("bc\nd");
  EXPECT_EQ(field->input(), "abc");
  EXPECT_FALSE(field->isAttached());
}

TEST_F(CursorTextFieldPictures, TheLimitCountsBytes) {
  field->setLimitNum(7);
  EXPECT_EQ(typed("每张牌a牌b"), "每张a");
  game.photograph("text-field");
  EXPECT_EQ(typed("\n"), "每张a");
  EXPECT_FALSE(field->isAttached()) << "a full field also ends with the return key";
  EXPECT_EQ(typed("\b\b牌"), "每牌");
  field->setIsPsw(true);
  EXPECT_EQ(typed("\b"), "每");
  EXPECT_EQ(field->text(), "***");
  stage.director().insertText("ab牌" + std::string(200'000, 'c'));
  EXPECT_EQ(field->input(), "每ab") << "a pasted text is cut between two characters";
}

TEST_F(CursorTextFieldTest, ALongTextIsWrittenSmaller) {
  const std::string address = "rowan@example.org";
  field->setRoom({150, 0});
  EXPECT_EQ(typed(address), address);
  const Size small = field->contentSize();
  EXPECT_LE(small.width, 150);
  EXPECT_EQ(cursor()->position(), (Point{small.width, small.height / 2}));
  EXPECT_EQ(typed(std::string(12, '\b')), "rowan");
  EXPECT_GT(field->contentSize().height, small.height);
  field->setInput("secret", "********");
  stage.tap(210, 300);
  EXPECT_EQ(cursor()->position().x, field->contentSize().width)
      << "the cursor also follows a text that nobody typed";
}

TEST_F(CursorTextFieldTest, AccountsHaveFewCharacters) {
  field->setCheck(true);
  EXPECT_EQ(typed("aZ09@._"), "aZ09@._");
  for (const char* text : {" x", "-x", "é", "[x", "/"}) {
    EXPECT_EQ(typed(text), "aZ09@._") << text;
    EXPECT_FALSE(field->isAttached());
    EXPECT_TRUE(game.answer(str("ERROR_INPUT"))) << text;
  }
  typed("\n");
  stage.run(0.5f);
  EXPECT_FALSE(stage.shows(str("ERROR_INPUT")));
}

}  // namespace
}  // namespace kelvara
