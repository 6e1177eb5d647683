#pragma once

#include <string>
#include <string_view>

#include "base/Fields.h"

namespace kelvara {

/// The bytes in which a record is sent, without the head of a package.
template <class Record>
std::string written(const Record& record) {
  SocketPackage package;
  create(record, package);
  return std::string(package.bytes());
}

template <class Record>
bool readFrom(std::string_view bytes, Record& record) {
  SocketPackageIn package(bytes, true);
  return parse(record, package);
}

}  // namespace kelvara
