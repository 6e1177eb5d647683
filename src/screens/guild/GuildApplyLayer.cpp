#include "screens/guild/GuildApplyLayer.h"

#include "base/Lookup.h"
#include "model/GuildRules.h"
#include "screens/guild/GuildParts.h"

namespace kelvara {

namespace {

enum Part { Rows, Head, Name, Level, Agree, Refuse };

constexpr Element kPage = guildRows(Rows);

constexpr auto kRow = kGuildRow.holding(
    guildRowHead(Head), text(Name, 24, {170, 103}).anchor({0, 1}).font("").fit({280, 0}),
    guildValue(Level, 20, {170, 55}, {150, 24}),
    guildActionButton(Agree, "GUILD_APPLY_AGREE", {520, 95}).textSize(25).inList(),
    guildActionButton(Refuse, "GUILD_APPLY_REFUSE", {520, 39}).textSize(25).inList());

const std::vector<GuildApply>& applies() { return GuildManager::instance().applies; }

}  // namespace

bool GuildApplyLayer::init() {
  elements_.build(this, kPage);
  elements_.setRows(
      Rows, [] { return static_cast<int>(applies().size()); }, kGuildRowSize, kRow,
      [this](Elements& row, int index) {
        if (const GuildApply* apply = findAt(applies(), index)) setGuildApply(row, *apply);
      });
  return true;
}

void GuildApplyLayer::onEnter() {
  GuildPage::onEnter();
  layout();
}

void GuildApplyLayer::layout() { elements_.tableView(Rows)->reload(); }

void GuildApplyLayer::setGuildApply(Elements& row, const GuildApply& apply) {
  row.put(Head, guildHead(apply.icon));
  row.setText(Name, apply.name);
  row.setText(Level, guildLevelText(apply.level));
  for (const Part answer : {Agree, Refuse}) {
    row.setEnabled(answer, isOfficer(GuildManager::instance().GetSelfOffice()));
    row.onClick(answer, [this, roleId = apply.roleId, answer] {
      if (onAgree_) onAgree_(roleId, answer == Agree);
    });
  }
}

}  // namespace kelvara
