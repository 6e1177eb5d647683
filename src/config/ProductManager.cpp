#include "config/ProductManager.h"

#include "base/LoginType.h"
#include "base/Lookup.h"
#include "base/Surroundings.h"
#include "config/XmlTable.h"

namespace kelvara {

bool ProductManager::Load(std::string_view path) {
  const bool hasOwnPrices = Surroundings::instance().loginType() == LoginType::SocialSite;
  const XmlFile file(path);
  refill(products_, file.children(hasOwnPrices ? "Product2" : "Product"));
  return static_cast<bool>(file);
}

const Product* ProductManager::getProduct(int32_t id) const {
  return findBy(products_, &Product::id, id);
}

const Product* ProductManager::getProduct(std::string_view storeId) const {
  return findBy(products_, &Product::product, storeId);
}

std::pair<int32_t, int32_t> ProductManager::getProductMoney(std::string_view storeId,
                                                            bool isFirst) const {
  const Product* product = getProduct(storeId);
  if (!product) return {0, 0};
  return {product->money, isFirst ? product->first : product->extra};
}

}  // namespace kelvara
