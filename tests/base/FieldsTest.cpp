#include <gtest/gtest.h>
#include <zlib.h>

#include <algorithm>
#include <list>
#include <random>

#include "base/Fields.h"
#include "tests/base/LogLines.h"
#include "tests/base/RecordBytes.h"

namespace kelvara {
namespace {

using namespace std::string_literals;

struct Point {
  int16_t x = 0, y = 0;
  static bool fields(auto& self, auto& io) { return io(self.x, self.y); }
  bool operator==(const Point&) const = default;
};

struct Everything {
  bool flag = false;
  float number = 0;
  std::string text;
  std::vector<Point> points;
  std::list<int32_t> turns;
  std::map<int64_t, Point> byUid;
  std::set<int32_t> ids;
  std::map<std::string, int32_t> counts;
  std::array<Point, 2> pair;
  static bool fields(auto& self, auto& io) {
    return io(self.flag, self.number, self.text, self.points, self.turns, self.byUid, self.ids,
              self.counts, self.pair);
  }
  bool operator==(const Everything&) const = default;
};

const Everything kFull{true,           1.5f,   "ab",       {{1, -1}},         {7},
                       {{-2, {3, 4}}}, {9, 5}, {{"k", 6}}, {{{1, 2}, {3, 4}}}};
const std::string kFullBytes =
    "\1"s
    "\0\0\xC0\x3F"s
    "\2\0ab"s
    "\1\0\0\0\1\0\xFF\xFF"s
    "\1\0\0\0\7\0\0\0"s
    "\1\0\0\0\xFE\xFF\xFF\xFF\xFF\xFF\xFF\xFF\3\0\4\0"s
    "\2\0\0\0\5\0\0\0\x09\0\0\0"s
    "\1\0\0\0\1\0k\6\0\0\0"s
    "\1\0\2\0\3\0\4\0"s;

TEST(Fields, TravelInTheirOrderAndEncoding) {
  EXPECT_EQ(written(kFull), kFullBytes);
  Everything back;
  EXPECT_TRUE(readFrom(kFullBytes, back));
  EXPECT_EQ(back, kFull);
}

TEST(Fields, CutAtAnyLengthFailCleanly) {
  for (size_t length = 0; length < kFullBytes.size(); ++length) {
    Everything back;
    EXPECT_FALSE(readFrom(kFullBytes.substr(0, length), back)) << length;
    EXPECT_EQ(back.flag, length >= 1);  // what came before the cut is kept
  }
}

struct Row {
  int32_t id = -1;
  bool open = false;
  int16_t count = -1;
  static bool fields(auto& self, auto& io) { return io(self.id, self.open, self.count); }
  bool operator==(const Row&) const = default;
};

TEST(Fields, CutInARowOfNumbersKeepWhatCameWhole) {
  const std::string bytes = "\7\0\0\0\2\3\0"s;  // any byte but 0 is true
  for (size_t length = 0; length <= bytes.size(); ++length) {
    Row row;
    EXPECT_EQ(readFrom(bytes.substr(0, length), row), length == 7) << length;
    EXPECT_EQ(row, (Row{length < 4 ? -1 : 7, length >= 5, int16_t(length < 7 ? -1 : 3)})) << length;
  }
}

TEST(Fields, ReadOddContainersAsTheServerMeansThem) {
  std::map<int32_t, int32_t> repeated;
  EXPECT_TRUE(readFrom("\2\0\0\0\1\0\0\0\5\0\0\0\1\0\0\0\6\0\0\0"s, repeated));
  EXPECT_EQ(repeated, (std::map<int32_t, int32_t>{{1, 5}}));

  std::vector<Point> points{{1, 1}};
  EXPECT_TRUE(readFrom("\xFF\xFF\xFF\xFF"s, points)) << "a count of -1 records is an empty list";
  EXPECT_TRUE(points.empty());

  std::vector<int32_t> numbers;
  EXPECT_FALSE(readFrom("\xFF\xFF\xFF\xFF\1\0\0\0"s, numbers))
      << "the count of plain numbers is unsigned";
  EXPECT_EQ(numbers, std::vector<int32_t>{1});
  EXPECT_LE(numbers.capacity(), 2u) << "a false count reserves no extra memory";
}

TEST(Package, TravelsCompressedBehindItsHead) {
  SocketPackage package;
  const std::string body = "\x78\0\0\0"s + std::string(20, 'x');
  package.write(body.data(), body.size());
  ASSERT_TRUE(package.readyToSend("MARKER"));
  const std::string bytes(package.bytes());
  uint32_t length;
  std::memcpy(&length, bytes.data() + 6, 4);
  EXPECT_EQ(bytes.size(), 10 + length);
  std::string inflated(body.size(), 0);
  uLongf size = inflated.size();
  EXPECT_EQ(uncompress(reinterpret_cast<Bytef*>(inflated.data()), &size,
                       reinterpret_cast<const Bytef*>(bytes.data() + 10), length),
            Z_OK);
  EXPECT_EQ(inflated, body);

  SocketPackageIn reply(bytes);
  EXPECT_EQ(reply.typeId(), 0x78u);
  EXPECT_TRUE(reply.checkHeadString("MARKER"));
  EXPECT_FALSE(reply.checkHeadString("MARKED"));
  EXPECT_EQ(reply.left(), 20u);
}

TEST(Package, GrowsByTheRoomOfAFewFields) {
  SocketPackage package;
  const std::string block(1024, 'x');
  package.write("x", 1);
  EXPECT_EQ(package.capacity(), 1025u);
  package.write(block.data(), 1024);
  EXPECT_EQ(package.capacity(), 1025u);
  package.write("x", 1);
  EXPECT_EQ(package.capacity(), 2050u);
}

TEST(Package, RefusesWhatTheFormatCantCarry) {
  constexpr size_t kRoom = kPackageLimit - kPackageHead;
  std::string noise(kRoom, 0);  // grows when it is compressed
  std::ranges::generate(noise, std::mt19937());
  const auto sent = [](const auto& write) {
    Installed<Log, LogLines> log;
    SocketPackage package;
    write(package);
    const std::string body(package.bytes());
    const bool ready = package.readyToSend("MARKER");
    EXPECT_EQ(log->lines.size(), ready ? 0u : 1u);
    EXPECT_EQ(package.bytes() == body, !ready);
    return ready;
  };
  const auto text = [](size_t length) {
    return [=](SocketPackage& package) { create(std::string(length, 'x'), package); };
  };
  const auto body = [](const std::string& bytes) {
    return [=](SocketPackage& package) { package.write(bytes.data(), bytes.size()); };
  };
  EXPECT_TRUE(sent(text(65'535)));
  EXPECT_FALSE(sent(text(65'536)));
  EXPECT_TRUE(sent(body("")));
  EXPECT_TRUE(sent(body(std::string(kRoom, 'x'))));
  EXPECT_FALSE(sent(body(std::string(kRoom + 1, 'x'))));
  EXPECT_FALSE(sent(body(noise)));
}

TEST(Package, CutAtAnyLengthNamesNoType) {
  SocketPackage package;
  create(int32_t{7}, package);
  create(kFull, package);
  ASSERT_TRUE(package.readyToSend("MARKER"));
  for (size_t length = 0; length < package.length(); ++length) {
    // A body that can't be decompressed is read as it is. The first bytes of a compressed stream,
    // taken for a type id, are far above any real one.
    const uint32_t type = SocketPackageIn(package.bytes().substr(0, length)).typeId();
    EXPECT_TRUE(type == 0 || type > 0x7000) << length;
  }
}

TEST(Package, TakesWhateverArrives) {
  struct Case {
    std::string bytes;
    uint32_t typeId;
    size_t left;
  };
  const auto packed = [](const std::string& body) {
    SocketPackage package;
    package.write(body.data(), body.size());
    package.readyToSend("MARKER");
    return std::string(package.bytes());
  };
  const Case cases[] = {
      {"", 0, 0},
      {"MARKER\4\0\0"s, 0, 3},
      {packed("abc"), 0, 3},                  // too short for a type
      {"MARKER\4\0\0\0\5\0\0\0rest"s, 5, 4},  // sent without compression
      {"MARKER\xF7\xFF\3\0\5\0\0\0"s, 0, 4},  // a length over the limit
      {"MARKER\xF6\xFF\3\0\5\0\0\0"s, 5, 0},  // and the largest within it
      {std::string(kPackageLimit + 1, 'x'), 0, 0},
  };
  for (const Case& c : cases) {
    SocketPackageIn package(c.bytes);
    EXPECT_EQ(package.typeId(), c.typeId) << c.bytes.substr(0, 20);
    EXPECT_EQ(package.left(), c.left) << c.bytes.substr(0, 20);
  }
}

}  // namespace
}  // namespace kelvara
