/*
 * Checks the helpers that the game's screens share: cutting and parsing text, wording numbers,
 * random picks, colours, CSV files, HTTP requests, platform switches, gain tips and map geometry.
 * Most are plain functions compared with fixed results; the request test talks to a local
 * HttpPeer. Some tests replace globals such as showTips, APP_CHANNEL or the pretended platform,
 * and must put them back at their end, because later tests in the same process read them too.
 */
#include "game/Tools/Tools.h"

#include <gmock/gmock.h>

#include "BuildConfig.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "game/Tools/Helper.h"
#include "game/Tools/Tips.h"
#include "support/HttpPeer.h"
#include "support/Wait.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(Texts, AreCountedInCharacters) {
  EXPECT_EQ(TextTools::utf8len("刘关张abc"), 6);
  EXPECT_EQ(TextTools::utf8len("\xF0\x9F\x98\x80"), 1);
  // The start counts from one, in characters: 2 and 3 mean three characters from the second on.
  EXPECT_EQ(TextTools::utf8sub("刘关张abc", 2, 3), "关张a");
  EXPECT_EQ(TextTools::utf8sub("刘关张", 9, 2), "");
  // a text cut off in a character ends there
  EXPECT_EQ(TextTools::utf8len("a\xE5"), 2);
  EXPECT_EQ(TextTools::utf8sub("a\xE5", 2, 5), "\xE5");
  EXPECT_EQ(TextTools::utf8sub("a\xE5", 3, 1), "");
}

TEST(Texts, AreSplitAndParsed) {
  // Empty parts between and after separators are kept, but an empty text has no parts at all, not
  // a single empty one.
  EXPECT_THAT(TextTools::split("a__b_", "_"), ElementsAre("a", "", "b", ""));
  EXPECT_THAT(TextTools::split("", "_"), ElementsAre());
  // Only the first = of a line divides it, so url keeps a=b. Lines without one are dropped, and
  // the \r and the spaces around names and values go.
  EXPECT_EQ(TextTools::parseJavaMap("uid = 12\nlevel=7\r\nurl=a=b\nnoise\nnone="), (Value{{"uid", "12"}, {"level", "7"}, {"url", "a=b"}, {"none", ""}}));
  // Unlike the map parser, this one leaves out fields that are null or have no value.
  EXPECT_EQ(TextTools::parseJavaObj("User[name = 刘备, age=null, lv = 5, x=]"), (Value{{"name", "刘备"}, {"lv", "5"}}));
}

TEST(Texts, NumbersInWords) {
  // The leading 一 is left out for 10 to 19 only: 15 is 十五, but 110 is 一百一十 and 1010 is 一千零一十. A
  // gap of zeros is read as a single 零, as in 1005.
  const std::pair<int, const char*> cases[] = {
      {10, "十"},     {15, "十五"},       {20, "二十"},         {105, "一百零五"},    {110, "一百一十"},
      {1000, "一千"}, {1005, "一千零五"}, {1050, "一千零五十"}, {1010, "一千零一十"}, {9999, "九千九百九十九"},
      {0, ""}};
  for (auto& [n, text] : cases) EXPECT_EQ(TextTools::getStrByNum(n), text);
  // Amounts are shortened from 100000 on and then cut, not rounded: 99999999 / 10000 gives 9999万,
  // and 123456789 / 100000000 gives 1亿.
  const std::pair<Value, const char*> amounts[] = {{99999, "99999"}, {100000, "10万"}, {99999999, "9999万"}, {123456789, "1亿"}, {{}, ""}};
  for (auto& [amount, text] : amounts) EXPECT_EQ(TextTools::getResNumString(amount), text);
}

TEST(Lists, PicksAreDifferentEntries) {
  const std::vector<int> list{1, 2, 3, 4, 5};
  EXPECT_THAT(ListTools::getRadomValuesFromTable(list, 5), UnorderedElementsAre(1, 2, 3, 4, 5));
  // Asking for more than there is, or for a negative number, yields the whole list; 0 yields
  // nothing.
  EXPECT_EQ(ListTools::getRadomValuesFromTable(list, 7).size(), 5u);
  EXPECT_EQ(ListTools::getRadomValuesFromTable(list, -1).size(), 5u);
  EXPECT_EQ(ListTools::getRadomValuesFromTable(list, 0).size(), 0u);
  // Indexed by the values 1 to 5 themselves, so slot 0 stays unused.
  std::vector<int> drawn(6);
  for (int i = 0; i < 2000; ++i) {
    const auto two = ListTools::getRadomValuesFromTable(list, 2);
    ASSERT_NE(two.at(0), two.at(1));
    ++drawn[size_t(two[0])];
  }
  // The spread around 400 is about 18, the root of 2000 * 0.2 * 0.8, so a fair pick practically
  // cannot fall to 250, while one that favours some entries can.
  for (int value : list) EXPECT_GT(drawn[size_t(value)], 250);  // 400 each on average
  std::vector<int> rest = list;
  EXPECT_EQ(ListTools::tbRemoveValue(rest, 3), 3u);
  EXPECT_EQ(ListTools::elementInTable(rest, 3), 0u);
}

TEST(Helper, NumbersAndColours) {
  EXPECT_EQ(CHelper::round(2.5), 3);
  EXPECT_EQ(CHelper::round(2.49), 2);
  // Halves go up, towards the greater number, where std::round would go away from zero to -3.
  EXPECT_EQ(CHelper::round(-2.5), -2);
  // Red is the highest byte: 1 * 65536 + 2 * 256 + 3 = 66051. The way back also takes the number
  // as text.
  EXPECT_EQ(CHelper::convertColor(Color{1, 2, 3}), 66051);
  EXPECT_EQ(CHelper::convertColor(Value("66051")), (Color{1, 2, 3}));
  auto counter = CHelper::createCounter(1);
  // A counter of 1 lets one call go by and reports true on the second.
  EXPECT_FALSE(counter.countDown());
  EXPECT_TRUE(counter.countDown());
  Value target{{"a", 1}, {"sub", {{"x", 1}}}};
  // Nested maps are merged key by key: sub keeps its x beside the new y.
  EXPECT_EQ(CHelper::deepCopy(target, {{"b", 2}, {"sub", {{"y", 2}}}}), (Value{{"a", 1}, {"b", 2}, {"sub", {{"x", 1}, {"y", 2}}}}));
}

TEST(Helper, ReadsCsvFiles) {
  const auto file = Files::writableDir() + "codes.csv";
  // Begins with a UTF-8 byte order mark, which must not end up in the first cell. The blank line
  // still makes a row with one empty cell, and two trailing commas make two empty cells.
  Files::write(file, "\xEF\xBB\xBFname,text\r\n 7,Name\r\n\na,,");
  EXPECT_THAT(CHelper::parseFromCsvFile(file), ElementsAre(ElementsAre("name", "text"), ElementsAre("7", "Name"), ElementsAre(""), ElementsAre("a", "", "")));
  EXPECT_THAT(CHelper::parseFromCsvFile("none.csv"), ElementsAre());
  Files::write(file, "\xEF\xBB\xBF");
  EXPECT_EQ(CHelper::dataFromFile(file), "");
}

TEST(Helper, TellsHowARequestEnded) {
  HttpPeer peer;
  peer.on("/ok", {.status = 204});
  // 207 lies in the 2xx range and still counts as a failure below.
  peer.on("/other", {.status = 207});
  std::string log, before = "network";
  // Both the tip and the callback append to log, so the expected text also proves their order: the
  // tip comes first.
  const auto shown = std::exchange(showTips, [&](const std::string& text) { log += text; });
  const auto ask = [&](const std::string& url, std::optional<std::string> body = {}) {
    log.clear();
    CHelper::doRequest(url, body, [&](bool ok, const HttpReply& reply) { log += std::to_string(ok) + " " + std::to_string(reply.status); });
    // The reply arrives later. Only the callback writes a space, so finding one means that it has
    // run, whether or not a tip came before.
    EXPECT_TRUE(waitUntil([&] { return log.find(' ') != log.npos; }));
    return log;
  };
  EXPECT_EQ(ask(peer.url("/ok")), "1 204");
  EXPECT_EQ(ask(peer.url("/other"), "body"), "0 207");
  // No server is expected on port 1, so the connection fails and the status stays 0.
  EXPECT_EQ(ask("http://127.0.0.1:1/"), "网络连接不可用！0 0");
  // Without a body the request is a GET, with one a POST.
  EXPECT_TRUE(peer.requests()[0].starts_with("GET ") && peer.requests()[1].starts_with("POST "));
  showTips = shown;
}

TEST(Platform, AnIPhoneMayTakeTheAndroidPaths) {
  Device::pretend(Device::Platform::IOS);
  EXPECT_TRUE(Platform::isIOSPlat());
  const auto channel = std::exchange(APP_CHANNEL, qel::APP_CHANNEL::PELMO_TEST);
  EXPECT_TRUE(Platform::isPelmoChannel());
  FORCE_TO_ANDROID = true;
  EXPECT_FALSE(Platform::isIOSPlat() || Platform::isPelmoChannel());
  // FORCE_TO_ANDROID overrules the platform and the channel check, but not this one.
  EXPECT_TRUE(Platform::isIOSPlatNew());
  FORCE_TO_ANDROID = false;
  APP_CHANNEL = channel;
  Device::pretend(Device::Platform::Desktop);
  Platform::takeFromClipboard([](auto& text) { EXPECT_EQ(text, ""); });
}

TEST(Tools, ShowsGains) {
  std::string tips;
  const auto shown = std::exchange(showTips, [&](const std::string& text) { tips = text; });
  CTools tools;
  tools.showGainTips(30010001, 3);
  // The tip names what the items yield, not how many there are: three of them give 30.
  EXPECT_EQ(tips, "获得30体力");
  tools.showGainTips(30010016, 2);
  // The amount is asked from the same tools, so the test does not depend on the rate behind it.
  EXPECT_EQ(tips, "获得" + tools.getResGain(30010016, 2).toText() + "铜币");
  // Cleared so that a tip left from the item before cannot pass for a new one, or hide that none
  // came.
  tips.clear();
  tools.showGainTips(30010004, 2);
  EXPECT_EQ(tips, "");
  EXPECT_NE(tools.getLoadingTip(), "");
  showTips = shown;
}

TEST(Geometry, CombatCellsAndRoutes) {
  using G = MapGeometry;
  EXPECT_EQ(G::getCombatCellPos({0, 0}), (Vec2{466, 149}));
  EXPECT_EQ(G::getCombatCellPos({9, 2}), (Vec2{1330, 982}));
  EXPECT_EQ(G::getCombatCellPos({1, 0}), (Vec2{565, 212}));
  // One step in both indices from cell {1, 0} adds both offsets to its position {565, 212}, which
  // gives about {564.48, 342.02}.
  const auto inner = G::getCombatCellPos({2, 1}).value();
  EXPECT_NEAR(inner.x, 565 + 129.73f - 130.25f, 0.05);
  EXPECT_NEAR(inner.y, 212 + 65.53f + 64.49f, 0.05);
  // The grid is 10 by 3, so 10, 3 and -1 are the first indices beyond its edges.
  for (auto outside : {G::Cell{10, 0}, G::Cell{0, 3}, G::Cell{-1, 0}}) EXPECT_EQ(G::getCombatCellPos(outside), std::nullopt);

  EXPECT_THAT(G::getDifference2Points({0, 0}, {95, 0}), ElementsAre(testing::_, testing::_, Vec2{95, 0}));
  EXPECT_EQ(G::getDifferencePoints({0, 0}, {95, 0}, Vec2{95, 31}).size(), 4u);
  // A route of 20 is too short for an arrow; one of 30 has one.
  EXPECT_TRUE(G::getArrows({{0, 0}, {20, 0}}).empty());
  const auto arrow = G::getArrows({{0, 0}, {0, 30}}).at(0);  // back, wing, tip, wing
  EXPECT_EQ(arrow[2], (Vec2{0, 30}));
  // The tip sits on the end of the route and the back lies 16.33 behind it, at y 13.67.
  EXPECT_NEAR(arrow[0].y, 30 - 16.33, 0.01);
  for (auto wing : {arrow[1], arrow[3]}) {
    EXPECT_NEAR((wing - arrow[2]).length(), 20, 0.01);
    EXPECT_NEAR((wing - arrow[0]).length(), 20 / 3.35, 0.01);
  }
}
