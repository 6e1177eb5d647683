#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"

namespace kelvara {

/// One thing that the store sells.
struct Product {
  int32_t id = 0;
  int32_t amount = 0;            // the price
  int32_t money = 0;             // what it brings
  int32_t extra = 0, first = 0;  // bonus: `first` with the first purchase, `extra` with all others
  std::string product;           // its id in the store
  std::string desc;

  void read(const XmlElement& row) {
    row("id", id, "amount", amount, "money", money, "extra", extra, "first", first, "product",
        product, "desc", desc);
  }
  bool operator==(const Product&) const = default;
};

/// The products of the player's channel, in the order of the file.
class ProductManager : public Service<ProductManager> {
 public:
  bool Load(std::string_view path);

  const std::vector<Product>& products() const { return products_; }
  // Null for an unknown id.
  const Product* getProduct(int32_t id) const;
  const Product* getProduct(std::string_view storeId) const;
  /// The money and the bonus that a purchase gives; nothing for an unknown product.
  std::pair<int32_t, int32_t> getProductMoney(std::string_view storeId, bool isFirst) const;

  bool operator==(const ProductManager&) const = default;

 private:
  std::vector<Product> products_;
};

}  // namespace kelvara
