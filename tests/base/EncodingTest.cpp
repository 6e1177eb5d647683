#include <gtest/gtest.h>

#include <climits>
#include <cstring>
#include <stdexcept>

#include "base/Encoding.h"
#include "base/Random.h"

namespace kelvara {
namespace {

using namespace std::string_literals;

TEST(Base64, WritesBothAlphabets) {
  struct Case {
    std::string bytes, standard, url;
  };
  const Case cases[] = {
      {"", "", ""},
      {"a", "YQ==", "YQ.."},
      {"ab", "YWI=", "YWI."},
      {"abc", "YWJj", "YWJj"},
      {"\xFB\xFF\xFE\0"s, "+//+AA==", "-__-AA.."},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(base64_encode(c.bytes), c.standard);
    EXPECT_EQ(base64::base64_encode(c.bytes, true), c.url);
    EXPECT_EQ(base64_decode(c.standard), c.bytes);
    EXPECT_EQ(base64_decode(c.url), c.bytes);
  }
}

TEST(Base64, ReadsLooseTextsAndRefusesOthers) {
  for (const auto& [text, bytes] : {std::pair{"YQ=", "a"}, {"YQ==YWJj", "aabc"}, {"YR==", "a"}})
    EXPECT_EQ(base64_decode(text), bytes) << text;
  for (const char* text : {"YWI", "YQ", "Y", "Y===", "YW\nJj", "YW J", "YWJ\xFF"})
    EXPECT_THROW(base64_decode(text), std::invalid_argument) << text;
  EXPECT_EQ(base64::base64_decode("YW\nJj\n", true), "abc");
  EXPECT_THROW(base64::base64_decode("YWJj\r\n", true), std::invalid_argument);
}

// Lengths around the ends of a block, where the padding changes.
const std::pair<int, const char*> kDigests[] = {
    {55, "04364420e25c512fd958a70738aa8f72"},   {56, "668a72d5ba17f08e62dabcafad6db14b"},
    {63, "7dc2ca208106a2f703567bdff99d8981"},   {64, "c1bb4f81d892b2d57947682aeb252456"},
    {119, "ab347a5f68c8a443cfcddc633f12c24f"},  {120, "fb98667f98096de92620b64f46e1c5b5"},
    {1000, "398533d48111e9f664b1f64cb10c4b63"},
};

TEST(Md5, DigestsMessagesOfAnyLength) {
  EXPECT_EQ(md5_encode(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(md5_encode("abc"), "900150983cd24fb0d6963f7d28e17f72");
  for (const auto& [length, digest] : kDigests)
    EXPECT_EQ(md5_encode(std::string(length, 'x')), digest) << length;
}

TEST(Md5, GoesOnAfterADigest) {
  md5::MD5 message("");
  int length = 0;
  for (const auto& [next, digest] : kDigests) {
    const std::string more(next - length, 'x');
    message.init(reinterpret_cast<const unsigned char*>(more.data()), more.size());
    length = next;
    EXPECT_EQ(message.toStr(), digest) << length;
    EXPECT_EQ(message.toStr(), digest) << length;
  }
}

TEST(Uri, EscapesWhatHasAMeaning) {
  EXPECT_EQ(uri_encode("a b&c~\0*-_.\t\xC3"s), "a%20b%26c%7E%00*-_.\t\xC3");
  const std::string marks = ";/?:@&=+ \"#%<>'`[],~!$^(){}|\\\r\n";
  EXPECT_EQ(uri_encode(marks).size(), 3 * marks.size());
  EXPECT_EQ(uri_decode(uri_encode(marks)), marks);
}

TEST(Uri, LeavesWhatIsNoEscape) {
  for (const auto& [text, decoded] : {std::pair{"100%", "100%"},
                                      {"%4", "%4"},
                                      {"%%41", "%A"},
                                      {"%2541", "%41"},
                                      {"%zz", "S"},
                                      {"a+%c3%BC", "a+\xC3\xBC"},
                                      {"%-1", "%-1"}})
    EXPECT_EQ(uri_decode(text), decoded);
  EXPECT_EQ(hex_to_asc("fF0"), 0xFF);
  EXPECT_EQ(hex_to_asc("G0"), 0);
  EXPECT_EQ(hex_to_asc("4"), 0);
}

// A single test, since a seed can't be taken back within the process.
TEST(Uuid, NeedsASeed) {
  char first[37] = "old", second[37];
  EXPECT_FALSE(uuid4_generate(first));
  EXPECT_STREQ(first, "");
  ASSERT_EQ(uuid4_init(), 0);
  ASSERT_TRUE(uuid4_generate(first));
  ASSERT_TRUE(uuid4_generate(second));
  const std::string_view form = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
  ASSERT_EQ(std::strlen(first), form.size());
  for (size_t i = 0; i < form.size(); ++i) {
    const std::string allowed = form[i] == 'x'   ? "0123456789abcdef"
                                : form[i] == 'y' ? "89ab"
                                                 : std::string(1, form[i]);
    EXPECT_NE(allowed.find(first[i]), allowed.npos) << first << " at " << i;
  }
  EXPECT_STRNE(first, second);
}

TEST(Random, CoversTheWholeRange) {
  EXPECT_EQ(util::random_int(5, 5), 5);
  bool seen[3] = {};
  for (int i = 0; i < 200; ++i) seen[util::random_int(-1, 1) + 1] = true;
  EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
}

TEST(Random, RepeatsOnlyWhenATestAsksForIt) {
  const auto draws = [] {
    return std::pair{util::random_int(0, INT_MAX), util::random_int(0, INT_MAX)};
  };
  const auto repeatable = [&] {
    const Installed<Random, RepeatableRandom> random;
    return draws();
  };
  EXPECT_NE(draws(), draws());
  EXPECT_EQ(repeatable(), repeatable());
  EXPECT_NE(repeatable().first, repeatable().second);
}

}  // namespace
}  // namespace kelvara
