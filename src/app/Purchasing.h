#pragma once

#include <string>

#include "config/ProductManager.h"

/// The ways from a product to the money that it brings. Either the store sells it and the agent
/// server verifies the receipt, or that server makes an order which the channel has paid. Both end
/// in `checkPurchase`. Whatever is under way is known to the host and the servers, not here.
namespace kelvara::Purchasing {

/// Tells the store what the game sells.
void retrieveProducts();
/// Asks the store for receipts that were never verified.
void addTransactionObserver();
/// The store's own text, or else the price of the table.
std::string getLocalizedPrice(const Product& product);

void purchase(const Product& product);
void createOrder(const std::string& productId);
/// The same for a product of the table.
inline void checkPayLimit(const Product& product) { createOrder(product.product); }
/// Has the channel take the money for an order.
void appPurchase(const std::string& orderId, const std::string& productId);
/// Has the store sell a product.
void appPurchase(const std::string& productId);
void verifyPurchase(const std::string& productId, const std::string& orderId,
                    const std::string& purchaseToken);

/// Has the game server credit all that was paid, and tells the player of it. Waits while another
/// request is on its way.
void checkPurchase();
/// Calls `checkPurchase` in half a second.
void readyToCheckPurchase();
/// For servers that take a developer's word for a payment.
void editorPurchase(const std::string& orderId, const std::string& productId);

}  // namespace kelvara::Purchasing
