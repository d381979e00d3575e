/*
 * Checks how messages are turned into protobuf bytes and back by descriptions learned at run time.
 * Most tests use the fixture, which has learned two descriptor files written as text below, and
 * send value trees or handwritten bytes through `encode` and `decode`. Handwritten bytes begin
 * each field with a tag, the field's number times 8 plus its wire type: 0x12 is field 2 with a
 * length in front.
 */
#include "engine/Protocol.h"

#include <gtest/gtest.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/text_format.h>

#include <random>

namespace {
/// The bytes of a descriptor file given as text.
std::string descriptor(const std::string& text) {
  google::protobuf::FileDescriptorSet set;
  // The text describes one file, so it is wrapped as an entry of the set.
  EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString("file {" + text + "}", &set));
  return set.SerializeAsString();
}

// DynamicMessage is a carrier: `cmd` holds the number of another message and `context` its bytes.
const std::string kParts = R"(name: "parts.proto"
  message_type { name: "Pos" field { name: "x" number: 1 type: TYPE_INT64 label: LABEL_OPTIONAL }
                             field { name: "y" number: 2 type: TYPE_INT64 label: LABEL_OPTIONAL } }
  message_type { name: "DynamicMessage" field { name: "cmd" number: 1 type: TYPE_INT64 label: LABEL_OPTIONAL }
                                        field { name: "context" number: 2 type: TYPE_BYTES label: LABEL_OPTIONAL } })";
// Uses Pos and DynamicMessage from the first file, so it can be learned only after that one.
const std::string kWhole = R"(name: "whole.proto" dependency: "parts.proto"
  message_type { name: "Round"
    field { name: "name" number: 1 type: TYPE_STRING label: LABEL_OPTIONAL }
    field { name: "ids" number: 2 type: TYPE_INT64 label: LABEL_REPEATED }
    field { name: "pos" number: 3 type: TYPE_MESSAGE type_name: ".Pos" label: LABEL_OPTIONAL }
    field { name: "actions" number: 4 type: TYPE_MESSAGE type_name: ".DynamicMessage" label: LABEL_REPEATED }
    field { name: "inner" number: 5 type: TYPE_MESSAGE type_name: ".Round" label: LABEL_REPEATED }
    field { name: "ratio" number: 6 type: TYPE_DOUBLE label: LABEL_OPTIONAL }
    field { name: "next" number: 7 type: TYPE_MESSAGE type_name: ".Round" label: LABEL_OPTIONAL }
    field { name: "delta" number: 17 type: TYPE_SINT32 label: LABEL_OPTIONAL } })";

// An empty answer from `learn` means success. The numbers 7 and 8 are what a carrier's `cmd` uses
// to name Round and Pos.
struct ProtocolTest : testing::Test {
  Protocol protocol;
  ProtocolTest() {
    EXPECT_EQ(protocol.learn(descriptor(kParts)), "");
    EXPECT_EQ(protocol.learn(descriptor(kWhole)), "");
    protocol.setNumber(7, "Round");
    protocol.setNumber(8, "Pos");
  }
};
}  // namespace

TEST(Protocol, AFileWaitsForTheOneItNeeds) {
  Protocol protocol;
  EXPECT_NE(protocol.learn(descriptor(kWhole)), "");
  EXPECT_FALSE(protocol.knows("Round"));
  EXPECT_EQ(protocol.learn(descriptor(kParts)), "");
  // The refused file wasn't kept for later; it has to be learned again once its dependency is
  // there.
  EXPECT_EQ(protocol.learn(descriptor(kWhole)), "");
  EXPECT_TRUE(protocol.knows("Round"));
  EXPECT_NE(protocol.learn("no descriptor"), "");
}

TEST_F(ProtocolTest, BringsATreeThere) {
  const Value tree{{"name", "赵云"},    {"ids", Value::list({1, -2, 1LL << 60})},
                   {"pos", {{"x", 0}}}, {"ratio", 0.5},
                   {"delta", -3},       {"inner", Value::list({Value{{"name", ""}}, Value::table()})}};
  auto back = protocol.decode("Round", protocol.encode("Round", tree));
  EXPECT_EQ(back, tree);
  // A zero that was set is sent and comes back as present, unlike a field never set.
  EXPECT_TRUE(back["pos"].has("x"));
  EXPECT_FALSE(back["pos"].has("y"));
}

TEST_F(ProtocolTest, ReadingWhatTheMessageLacksIsTold) {
  // Static, because the handler is a lambda without captures and can reach it only this way.
  static std::string told;
  // The handler is shared by all protocols, so the old one is kept and put back below.
  const auto before = std::exchange(Protocol::onUnknownRead, [](const std::string& what) { told += what + "; "; });
  const Value round = protocol.decode("Round", protocol.encode("Round", {{"pos", {{"x", 1}}}, {"actions", Value::list({Value{{"action", "Pos"}}})}}));
  // `has` only asks, so even the misspelled name isn't reported here.
  EXPECT_EQ(round["ratio"].num() + round["pos"]["y"].num() + round.has("nmae"), 0) << "not given, but known";
  EXPECT_EQ(told, "");
  // The carried message is reported as Pos, not as the carrier it came in.
  EXPECT_EQ(round["nmae"].text() + round["pos"]["z"].text() + round["actions"].at(0)["w"].text(), "");
  Protocol::onUnknownRead = before;
  EXPECT_EQ(told, "message Round has no field nmae; message Pos has no field z; message Pos has no field w; ");
}

TEST_F(ProtocolTest, CarriedMessagesStandInPlaceOfTheirCarrier) {
  // `action` names the carried message and its fields stand beside it, also when one carrier lies
  // within another. Number 99 belongs to no message, so that carrier keeps its `cmd` and
  // `context`.
  const Value actions{
      {"actions", Value::list({Value{{"action", "Pos"}, {"x", 4}}, Value{{"action", "Round"}, {"actions", Value::list({Value{{"action", "Pos"}, {"y", 5}}})}},
                               Value{{"cmd", 99}, {"context", "abc"}}})}};
  EXPECT_EQ(protocol.decode("Round", protocol.encode("Round", actions)), actions);
  // The context is a tag without its value. Only the carried message is lost and an empty table
  // takes its place; the rest of the message is still read.
  const Value broken{{"actions", Value::list({Value{{"cmd", 8}, {"context", "\x08"}}})}};
  EXPECT_EQ(protocol.decode("Round", protocol.encode("Round", broken))["actions"].at(0), Value::table());
}

TEST_F(ProtocolTest, TakesWhatOtherEncodersSend) {
  using namespace std::string_literals;
  EXPECT_EQ(protocol.decode("Round", "\x12\x03\x01\x02\x03"s)["ids"], Value::list({1, 2, 3}));            // packed
  // Pieces of a single message field are merged: the first brings x, the second y.
  EXPECT_EQ(protocol.decode("Round", "\x1a\x02\x08\x01\x1a\x02\x10\x02"s)["pos"], (Value{{"x", 1}, {"y", 2}}));  // in two pieces
  EXPECT_EQ(protocol
                .decode("Round",
                        "\x0a\x01"
                        "a\x0a\x01"
                        "b"s)["name"]
                .text(),
            "b");                    // the last one counts
  // 0x78 is field 15, which Round lacks, 0x08 gives the text field `name` as a number, and 0x7b to
  // 0x7c enclose a group. All are skipped without an error.
  EXPECT_EQ(protocol.decode("Round", "\x78\x05\x08\x01\x7b\x08\x01\x7c"s), Value::table());                // unknown, of another type, a group
}

/// Whoever copies what he has at each piece sits here for minutes.
TEST_F(ProtocolTest, AMessageMayComeInAnyNumberOfPieces) {
  constexpr size_t kPieces = 50000;
  std::string bytes;
  // 0x3a is field 7, `next`, with 2 bytes in it: field 2, `ids`, with the value 5. Every piece
  // adds one id to the same message.
  for (size_t i = 0; i < kPieces; ++i) bytes += "\x3a\x02\x10\x05";
  EXPECT_EQ(protocol.decode("Round", bytes)["next"]["ids"].size(), kPieces);
}

TEST_F(ProtocolTest, RefusesWhatItCannotRead) {
  using namespace std::string_literals;
  // In order: a tag without a length, a length of 5 with 3 bytes left, a length that never ends,
  // field number 0, a group left open, an end without a group, and a double with 1 of its 8 bytes.
  for (auto& bytes : {"\x0a"s,
                      "\x0a\x05"
                      "abc"s,
                      "\x0a\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff"s, "\x00\x01"s, "\x7b\x08"s, "\x7c"s, "\x31\x01"s})
    EXPECT_THROW(protocol.decode("Round", bytes), std::runtime_error) << testing::PrintToString(bytes);
  EXPECT_THROW(protocol.decode("Nobody", ""), std::runtime_error);
  // A list doesn't fit a single field, and a single value doesn't fit a repeated one.
  EXPECT_THROW(protocol.encode("Round", {{"name", Value::list({1})}}), std::runtime_error);
  EXPECT_THROW(protocol.encode("Round", {{"ids", 1}}), std::runtime_error);

  Value deep = Value::table();
  std::string bytes;
  // 99 wraps around an empty message make 100 levels, the deepest that is accepted; one more is
  // refused both in writing and in reading.
  for (int i = 0; i < 99; ++i) {
    deep = Value{{"inner", Value::list({deep})}};
    bytes = protocol.encode("Round", deep);
  }
  EXPECT_EQ(protocol.decode("Round", bytes), deep);
  EXPECT_THROW(protocol.encode("Round", {{"inner", Value::list({deep})}}), std::runtime_error);
  // The length is written as a varint of two bytes, the lower 7 bits first with the high bit set.
  // The 99 wraps take 233 bytes, which gives 233 and 1. This form fits sizes from 128 to 16383.
  auto deeper = std::string("\x2a") + char(bytes.size() % 128 + 128) + char(bytes.size() / 128) + bytes;  // the same within one more `inner`
  EXPECT_THROW(protocol.decode("Round", deeper), std::runtime_error);
}

/// Bytes with flaws are refused or read as something else; neither may harm.
TEST_F(ProtocolTest, SurvivesFlippedBytes) {
  const auto bytes = protocol.encode(
      "Round", {{"name", "abc"},
                {"ids", Value::list({1, 300})},
                {"pos", {{"x", 7}}},
                {"actions", Value::list({Value{{"action", "Round"}, {"delta", 1}, {"ratio", 2.5}}})},
                {"inner", Value::list({Value{{"name", "x"}}})}});
  // A fixed seed gives the same flaws in each run, so a failure can be repeated.
  std::mt19937 random(1);
  int read = 0;
  for (int i = 0; i < 20000; ++i) {
    auto flawed = bytes;
    // Replaces one to four bytes, each at a random place.
    for (unsigned flips = random() % 4 + 1; flips; --flips) flawed[random() % flawed.size()] = char(random());
    try {
      // What was read from flawed bytes goes through the encoder too. Only a runtime_error counts
      // as a refusal; other exceptions fail the test.
      protocol.encode("Round", protocol.decode("Round", flawed));
      ++read;
    } catch (const std::runtime_error&) {}
  }
  // Both outcomes must occur, or the flaws would test only one of the two ways.
  EXPECT_GT(read, 0);
  EXPECT_LT(read, 20000);
}
