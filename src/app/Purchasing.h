#pragma once

#include <string>

#include "config/ProductManager.h"

/// In-app purchases. Either the store sells a product and the agent server verifies the receipt, or
/// that server creates an order and the channel takes the payment. Both ways end in
/// `checkPurchase`. Pending purchases are known to the host and the servers only.
namespace kelvara::Purchasing {

/// Tells the store what the game sells.
void retrieveProducts();
/// Asks the store for receipts that were never verified.
void addTransactionObserver();
/// The price as the store displays it, or else the one in the product table.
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

/// Has the game server credit everything that was paid for, and tells the player. Waits while
/// another request is pending.
void checkPurchase();
/// Calls `checkPurchase` in half a second.
void readyToCheckPurchase();
/// For development servers, which accept an order without a payment.
void editorPurchase(const std::string& orderId, const std::string& productId);

}  // namespace kelvara::Purchasing
