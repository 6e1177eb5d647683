#include <algorithm>

#include "config/ConfigManager.h"
#include "net/messages/ShopMessages.h"
#include "server/Answers.h"
#include "server/Calendar.h"
#include "server/Ledger.h"
#include "server/ShopCatalogue.h"

namespace kelvara {

namespace {

constexpr int32_t kCells = 12;
constexpr int32_t kPrizeCells[] = {5, 11};
constexpr int32_t kNoCell = -1;

/// A wheel with two modes. Outside, the goods never run out and the prizes are only for show;
/// inside, goods can run out and prizes can be won.
struct Machine {
  static constexpr const char* kName = "slot machine";
  Restocking restocking;
  int32_t isInside = 0;
  int32_t spent = 0;          // money spent outside
  int32_t offered = kNoCell;  // the prize that waits for the player's answer
  std::vector<GoodsInfo> goods;
};

const SlotShopInfo& rules(const GameWorld& world) { return world.player.settings.slotShop; }

bool isPrize(int32_t cell) { return contains(kPrizeCells, cell); }

int32_t progressOf(const GameWorld& world, const Machine& machine) {
  return std::min(100, machine.spent * 100 / std::max(rules(world).maxmoneycount, 1));
}

void restock(Machine& machine, bool keepsPrizes = false) {
  const ShopCatalogue& all = shopCatalogue();
  std::vector<GoodsInfo> goods = machine.isInside ? all.slotInside : all.slotOutside;
  std::ranges::shuffle(goods, Random::instance().generator());
  std::vector<GoodsInfo> prizes = pickSome(all.slotPrizes, std::ssize(kPrizeCells));
  // Cells stay empty when the tables have too few goods, or had when the wheel was stored.
  prizes.resize(std::size(kPrizeCells));
  goods.resize(kCells - prizes.size());
  machine.goods.resize(kCells);
  for (size_t i = 0; i < prizes.size(); ++i)
    goods.insert(goods.begin() + kPrizeCells[i],
                 keepsPrizes ? machine.goods[kPrizeCells[i]] : prizes[i]);
  machine.goods = std::move(goods);
  machine.offered = kNoCell;
}

void leave(Machine& machine) {
  machine.isInside = 0;
  restock(machine);
}

/// The machine while it is open.
Machine& machineOf(GameWorld& world) {
  if (!isRunning(world, rules(world).starttime, rules(world).endtime)) refuse("E_EVENT_CLOSE"_code);
  Machine& machine = world.state<Machine>();
  if (machine.restocking.isDue(world) && !machine.isInside) restock(machine);
  return machine;
}

void look(GameWorld& world, const MessageSlotShopGet&, MessageReturnSlotShopGet& reply) {
  const Machine& machine = machineOf(world);
  reply = {.refreshSeconds = secondsToMidnight(world),
           .refreshPrice = rules(world).refreshcost,
           .progress = progressOf(world, machine),
           .entered = machine.isInside,
           .hintBefore = rules(world).slotbasecost,
           .hintAfter = rules(world).slotcost,
           .refreshesUsed = machine.restocking.refreshes,
           .goods = machine.goods};
}

std::string spin(GameWorld& world, const MessageSlotShopBuy&) {
  Machine& machine = machineOf(world);
  std::vector<int32_t> cells;
  for (int32_t cell = 0; cell < std::ssize(machine.goods); ++cell)
    if (machine.goods[cell].stock > 0 && (machine.isInside || !isPrize(cell)))
      cells.push_back(cell);
  if (cells.empty()) refuse("E_GOODS_BUY_OUT"_code);
  const int32_t price = machine.isInside ? rules(world).slotcost : rules(world).slotbasecost;
  pay(world, RewardType::Money, price);

  MessageReturnSlotShopBuy reply{secondsToMidnight(world), rules(world).refreshcost,
                                 pickSome(cells, 1).front()};
  machine.offered = isPrize(reply.landed) ? reply.landed : kNoCell;
  if (machine.offered == kNoCell) {
    GoodsInfo& won = machine.goods[reply.landed];
    reply.rewards = grant(world, won.goods);
    won.stock -= machine.isInside;
  }
  if (!machine.isInside) machine.spent += price;
  reply.progress = progressOf(world, machine);
  reply.goods = machine.goods;
  reply.base = world.base();
  return replyPackage(reply, machine.offered == kNoCell ? 0 : "E_SLOT_BUY_CONFIRM"_code);
}

/// Taking a prize ends the visit. One that was won in time can be taken even after closing.
void takePrize(GameWorld& world, const MessageSlotShopBuyConfirm& request,
               MessageReturnSlotShopBuyConfirm& reply) {
  Machine& machine = world.state<Machine>();
  if (machine.offered == kNoCell) refuse("E_NOT_FIND_GOODS"_code);
  const GoodsInfo& prize = machine.goods[std::exchange(machine.offered, kNoCell)];
  if (request.take == 1) {
    reply.taken = 1;
    reply.rewards = grant(world, prize.goods);
    leave(machine);
  }
}

void refresh(GameWorld& world, const MessageSlotShopRefresh&, MessageReturnSlotShopRefresh& reply) {
  Machine& machine = machineOf(world);
  const int32_t most = vipOf(world.base()).slotRefresh;
  machine.restocking.payRefresh(world, rules(world).refreshcost, most);
  restock(machine);
  reply = {{{secondsToMidnight(world), rules(world).refreshcost, machine.restocking.refreshes,
             machine.goods}}};
}

void goIn(GameWorld& world, const MessageSlotShopEnter&, MessageReturnSlotShopEnter& reply) {
  Machine& machine = machineOf(world);
  if (machine.isInside || progressOf(world, machine) < 100) refuse("E_SHOP_CLOSED"_code);
  machine.isInside = 1;
  machine.spent = 0;
  restock(machine, /*keepsPrizes=*/true);
  reply.goods = machine.goods;
}

void goOut(GameWorld& world, const MessageSlotShopExit&) {
  Machine& machine = machineOf(world);
  if (machine.isInside) leave(machine);
}

const Answers kAnswers{answer<look>,    answer<spin>, answer<takePrize>,
                       answer<refresh>, answer<goIn>, answer<goOut>};

}  // namespace

}  // namespace kelvara
