#include "screens/cards/SkillList.h"

#include "model/CardRules.h"

namespace kelvara {

namespace {

enum Id { Name, LongName, Description };

/// One skill. Positions are relative to the top left corner of the row.
constexpr auto kSkill = table(picture("UI/Card/img_writing_bg.png", {8, -20}).anchor({0, 1}),
                              text(Name, 24, {20, -30}).anchor({0, 1}),
                              text(LongName, 24, {55, -44}).centred().fit({90, 44}),
                              richText(Description, 24, {105, -100}, {450, 80}));

constexpr float kNameRoom = 82;  // a longer name stands in the middle of its plate

// Rows are closer together than the height reserved for each; the surplus is left below the last.
constexpr float kRowStep = 80, kRoomPerRow = 91, kMargin = 8;

}  // namespace

void showSkills(CellList& list, const std::vector<int32_t>& ids) {
  const std::vector<const SkillConfig*> skills = namedSkills(ids);
  list.removeAllChildren();
  list.setContentHeight(kRoomPerRow * static_cast<float>(skills.size()) + kMargin);

  float top = list.contentSize().height;
  for (const SkillConfig* skill : skills) {
    Node* row = Node::create();
    row->setPositionY(top);
    Elements elements;
    elements.build(row, kSkill);
    elements.setText(Name, skill->name);
    if (elements[Name]->contentSize().width > kNameRoom) {
      elements.setVisible(Name, false);
      elements.setText(LongName, skill->name);
    }
    elements.setText(Description, skill->description);
    list.addChild(row);
    top -= kRowStep;
  }
}

}  // namespace kelvara
