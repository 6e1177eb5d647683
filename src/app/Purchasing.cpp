#include "app/Purchasing.h"

#include <rapidjson/error/en.h>

#include "app/AccessPlatform.h"
#include "app/AppUtils.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Notifications.h"
#include "model/ClientInfoManager.h"
#include "net/AgentForms.h"
#include "net/messages/PurchaseMessages.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara::Purchasing {

namespace {

constexpr float kCheckDelay = 0.5f;  // seconds

struct ListedProduct {
  int32_t id;
  std::string productId;
  static bool json(auto& self, auto& io) { return io("id", self.id, "productId", self.productId); }
};

template <class Request>
void post(const Request& request, WebClient::Answer answer) {
  WebClient::instance().post(ClientManager::instance().agentUrl() + Request::path,
                             createToJson(request), std::move(answer));
}

void onCreateOrderResponse(const std::string& body) {
  rapidjson::Document document;
  CreateOrderResponse order;
  if (!parseJson(document, body))
    log("json::parse_error {}", rapidjson::GetParseError_En(document.GetParseError()));
  else if (!parseFromJson(order, document))
    log("json::parse_error {}", "This is no order.");
  else if (order.code == 0)
    return appPurchase(order.orderId, order.productId);
  UICommon::showMessageError("E_ORDER_ERROR"_code);
}

void onVerifyPurchaseResponse(const std::string& body) {
  VerifyResponse verdict;
  if (!parseFromJson(verdict, body) || verdict.errCode != 0)
    return UICommon::tell(str("ORDER_VERIFY_FAIL"));
  Host::instance().consumeOwnedPurchase(verdict.token);
  readyToCheckPurchase();
}

void report(const PurchaseRecord& purchase) {
  const Product* product = ProductManager::instance().getProduct(purchase.productId);
  if (!product) return log("no product: {}", purchase.productId);
  Host::instance().pay(purchase.orderId, purchase.productId, product->amount);
  AppUtils::logPurchase(purchase.productId, product->amount);
}

void onCheckPurchaseResponse(const CheckPurchaseResponse& reply) {
  if (reply.purchases.empty()) return;
  Role& role = ClientInfoManager::instance().role;
  role.base = reply.base;
  role.payCounts = reply.payCounts;
  Notifications::instance().post("PurchasesCredited");
  int32_t money = 0, extra = 0;
  for (const PurchaseRecord& purchase : reply.purchases) {
    money += purchase.money;
    extra += purchase.extraMoney;
    report(purchase);
  }
  UICommon::tell(strf("CHECK_MONEY_SUCCESS", money, extra));
}

}  // namespace

void retrieveProducts() {
  if (!AccessPlatform::hasStoreKit()) return;
  std::vector<ListedProduct> list;
  for (const Product& product : ProductManager::instance().products())
    list.push_back({product.id, product.product});
  Host::instance().retrieveProducts(createToJson(list));
}

void addTransactionObserver() { Host::instance().queryPurchases(); }

std::string getLocalizedPrice(const Product& product) {
  const std::string price =
      AccessPlatform::hasStoreKit() ? Host::instance().getLocalizedPrice(product.product) : "";
  return price.empty() ? str("NUM_RMB", product.amount) : price;
}

void purchase(const Product& product) {
  if (AccessPlatform::loginType() == LoginType::International)
    appPurchase(product.product);
  else
    createOrder(product.product);
  log("Purchase::Pay {}", product.product);
}

void createOrder(const std::string& productId) {
  const ClientInfoManager& info = ClientInfoManager::instance();
  post(CreateOrderRequest{.accountId = info.login.accountId,
                          .platformId = AccessPlatform::loginType(),
                          .productId = productId,
                          .roleId = info.role.base.playerId,
                          .serverId = ClientManager::instance().server.id},
       onCreateOrderResponse);
}

void appPurchase(const std::string& orderId, const std::string& productId) {
  const Product* product = ProductManager::instance().getProduct(productId);
  if (!product) return;
  Host::instance().purchase({.productId = productId,
                             .orderId = orderId,
                             .amount = product->amount,
                             .description = product->desc,
                             .agentUrl = ClientManager::instance().agentUrl(),
                             .loginText = ClientInfoManager::instance().login.loginText});
}

void appPurchase(const std::string& productId) { Host::instance().purchaseProduct(productId); }

void verifyPurchase(const std::string& productId, const std::string& orderId,
                    const std::string& purchaseToken) {
  if (!AccessPlatform::hasStoreKit()) return onVerifyPurchaseResponse("");
  if (AccessPlatform::loginType() == LoginType::OrderAndReceipt)
    return post(VerifyTokenRequest{productId, purchaseToken}, onVerifyPurchaseResponse);
  const ClientInfoManager& info = ClientInfoManager::instance();
  const std::string payload =
      fmt::format("{}-{}-{}", info.role.base.playerId, ClientManager::instance().server.id,
                  info.login.accountId);
  post(VerifyOrderRequest{orderId, payload, productId, purchaseToken}, onVerifyPurchaseResponse);
}

void checkPurchase() {
  if (WebClient::instance().isBusy()) return readyToCheckPurchase();
  send(CheckPurchaseRequest{}, nullptr, onCheckPurchaseResponse);
}

void readyToCheckPurchase() {
  if (LoginScene* scene = LoginScene::getLoginScene())
    scene->scheduleOnce("checkPurchase", [](float) { checkPurchase(); }, kCheckDelay);
}

void editorPurchase(const std::string& orderId, const std::string& productId) {
  log("EditorPurchase orderId: {}, productId: {}", orderId, productId);
  send(EditorPurchaseRequest{orderId, productId}, nullptr, onCode(0, checkPurchase));
}

}  // namespace kelvara::Purchasing
