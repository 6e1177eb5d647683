#include "server/answers/AgentAnswers.h"

#include <fmt/format.h>

#include "base/IDCard.h"
#include "base/Json.h"
#include "base/Lookup.h"
#include "config/LoadJson.h"
#include "config/ProductManager.h"
#include "config/Tables.h"
#include "model/ShopRules.h"
#include "net/AgentForms.h"
#include "net/messages/PurchaseMessages.h"
#include "server/Answers.h"
#include "server/TimedEvents.h"

namespace kelvara {

namespace {

// --- Accounts

std::string checkRealName(GameWorld& world, const RealNameCheck& request) {
  StoredAccount* account = world.book.find(&StoredAccount::id, request.accountId);
  if (!account || request.name.empty() || IDCard::isRight(request.idNumber) != 0) return "failure";
  account->hasRealName = 1;
  return RealNameCheck::passed;
}

/// An account without a name has no password either: only its current player may delete it.
bool mayDelete(const GameWorld& world, const StoredAccount& account,
               const DeleteAccountRequest& request) {
  if (account.name != request.name) return false;
  return account.name.empty() ? account.id == world.player.accountId
                              : account.hasPassword(request.password);
}

std::string deleteAccount(GameWorld& world, const DeleteAccountRequest& request) {
  const StoredAccount* account = world.book.find(&StoredAccount::id, request.id);
  if (!account || !mayDelete(world, *account, request)) return "F";
  std::erase_if(world.book.accounts, [&](const auto& other) { return other.id == request.id; });
  if (world.player.accountId == request.id) endLogins(world);
  return DeleteAccountRequest::deleted;
}

// --- Purchases

struct Order {
  enum Step : int32_t { Open, Paid, Credited };
  std::string productId;
  Step step = Open;
};

struct Orders {
  static constexpr const char* kName = "orders";
  std::map<std::string, Order> byId;
};

/// Products that bring gifts every day for a time.
struct Subscription {
  const char* setting;  // that names the product's id
  DateTime RoleBase::* end;
  int32_t days;
};
constexpr Subscription kSubscriptions[] = {{"monthCardProduct", &RoleBase::monthCardEnd, 30},
                                           {"seasonCardProduct", &RoleBase::seasonCardEnd, 90}};

bool isSold(const std::string& productId) {
  return ProductManager::instance().getProduct(productId);
}

/// Notes a payment that has no order of ours. The same id counts once.
bool notePayment(GameWorld& world, const std::string& id, const std::string& productId) {
  if (id.empty() || !isSold(productId)) return false;
  world.state<Orders>().byId.try_emplace(id, Order{productId, Order::Paid});
  return true;
}

std::string createOrder(GameWorld& world, const CreateOrderRequest& request) {
  if (request.accountId != world.player.accountId || !isSold(request.productId))
    return createToJson(CreateOrderResponse{.code = 1, .msg = "no such account or product"});
  auto& orders = world.state<Orders>().byId;
  const std::string id = fmt::format("{}-{}", request.accountId, orders.size() + 1);
  orders[id] = {request.productId, world.givesAway ? Order::Paid : Order::Open};
  return createToJson(CreateOrderResponse{.orderId = id, .productId = request.productId});
}

std::string payOrder(GameWorld& world, const PaidOrder& request) {
  Order* order = findIn(world.state<Orders>().byId, request.orderId);
  if (!order || order->step != Order::Open) return "failure";
  order->step = Order::Paid;
  return "success";
}

std::string verdict(bool isValid, const std::string& token) {
  return createToJson(VerifyResponse{isValid ? 0 : 1, token});
}

std::string verifyOrder(GameWorld& world, const VerifyOrderRequest& request) {
  const bool isOwn = request.payload.ends_with(fmt::format("-{}", world.player.accountId));
  return verdict(isOwn && notePayment(world, request.orderId, request.productId),
                 request.purchaseToken);
}

std::string verifyToken(GameWorld& world, const VerifyTokenRequest& request) {
  const std::string& token = request.purchaseToken;
  return verdict(!token.empty() && notePayment(world, ownerKey(token), request.productId), token);
}

PurchaseRecord credit(GameWorld& world, const std::string& orderId, const std::string& productId) {
  RoleBase& base = world.base();
  const bool isFirst = world.role().payCounts[productId]++ == 0;
  const auto [money, extra] = ProductManager::instance().getProductMoney(productId, isFirst);
  base.money += money + extra;
  base.vipRecharge += money / 10;
  countRecharge(world, money);
  base.vipLevel =
      std::max(base.vipLevel, tables().getVipLevel(static_cast<int32_t>(vipPoints(base))));
  const nlohmann::json settings = util::load_json("config/ClientConfig.json");
  for (const auto& [setting, end, days] : kSubscriptions) {
    if (settings.value(setting, nlohmann::json()) != productId) continue;
    const bool runs = DateTime::timeSpan(base.*end, world.now()) > 0;
    base.*end = (runs ? base.*end : world.now()).addDays(days);
  }
  return {money, extra, orderId, productId};
}

void checkPurchase(GameWorld& world, const CheckPurchaseRequest&, CheckPurchaseResponse& reply) {
  for (auto& [id, order] : world.state<Orders>().byId) {
    if (order.step != Order::Paid) continue;
    order.step = Order::Credited;
    reply.purchases.push_back(credit(world, id, order.productId));
  }
  reply.payCounts = world.role().payCounts;
}

void editorPurchase(GameWorld& world, const EditorPurchaseRequest& request) {
  if (!notePayment(world, request.orderId, request.productId)) refuse("E_ORDER_ERROR"_code);
}

const Answers kAnswers{answer<checkPurchase>, answer<editorPurchase>};

template <class Request, std::string (*function)(GameWorld&, const Request&)>
constexpr AgentRoute route{
    Request::path, [](GameWorld& world, const std::string& body) -> std::optional<std::string> {
      Request request;
      if (!parseFromJson(request, body)) return {};
      return function(world, request);
    }};

constexpr AgentRoute kRoutes[] = {
    route<RealNameCheck, checkRealName>,    route<DeleteAccountRequest, deleteAccount>,
    route<CreateOrderRequest, createOrder>, route<PaidOrder, payOrder>,
    route<VerifyOrderRequest, verifyOrder>, route<VerifyTokenRequest, verifyToken>,
};

}  // namespace

std::span<const AgentRoute> agentRoutes() { return kRoutes; }

}  // namespace kelvara
