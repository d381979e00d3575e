/*
 * Checks the chat page: which lines it lists and when it scrolls, the menu at a head, sending,
 * private lines and voice. Lines reach it through the ChatHistory cache, where hear() puts them
 * before it lets the page tick, and requests go out through the senders that the Social fixture
 * watches. The page follows the newest line while it stands at the end; otherwise it stays and
 * shows NEWmessagePanel. openChat() also fills list, so it must come before anything that reads
 * rows.
 */
#include <filesystem>

#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/MainThread.h"
#include "engine/Native.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/ChatIntake.h"
#include "game/SDK/Voice.h"
#include "game/Tools/SoundManager.h"
#include "game/Ui/Social/CChatLayer.h"
#include "game/config/EntityName.h"
#include "social/Social.h"

namespace qel::ui {
struct ChatTest : Social {
  Ref<ListView> list;
  Ref<CChatLayer> openChat() {
    const auto chat = open(::make<CChatLayer>());
    list = Ref<ListView>(dynamic_cast<ListView*>(chat->find("chatListView")));
    return chat;
  }
  // Each line is addressed to 刘玄德, the player himself, which is what makes a private one his.
  static Value line(const std::string& channel, const std::string& from, const std::string& words) {
    return {{"channelType", channel}, {"fromUserId", 50}, {"fromUserName", from}, {"toUserName", "刘玄德"}, {"context", words}};
  }
  void hear(const Value& line) {
    dataCenter->cache().insert("ChatHistory", line);
    tick(2);
  }
  // Needs at least one row, since it reads the one at count() - 1.
  std::string lastWords() { return dynamic_cast<Text&>(named(*list->row(list->count() - 1), "words", "info")).text(); }
};

TEST_F(ChatTest, ScrollingUpShowsEachLineOfItsChannelOnce) {
  // The country lines lie between the world lines, so a page that counted them or let them through
  // would miss the numbers below.
  for (int i = 0; i < 25; i++) {
    dataCenter->cache().insert("ChatHistory", line("world", "关羽", std::to_string(i)));
    dataCenter->cache().insert("ChatHistory", line("country", "张飞", "x"));
  }
  openChat();
  EXPECT_EQ(list->count(), 10u);
  EXPECT_EQ(lastWords(), "24");
  for (const size_t count : {20u, 25u, 25u}) {
    // Older lines are fetched on reaching the top, so the list is moved away first and then
    // arrives there anew. Ten lines come at a time: 10, 20, then the last 5, and after that none.
    list->jumpTo(50);
    list->jumpTo(0);
    tick(2);
    EXPECT_EQ(list->count(), count);
  }
  hear(line("world", "关羽", "new"));
  EXPECT_TRUE(named(scene(), "NEWmessagePanel").visible()) << "the page stays where it was";
  tap(scene(), "NEWmessagePanel");
  hear(line("world", "关羽", "newer"));
  EXPECT_EQ(lastWords(), "newer");
  EXPECT_FALSE(named(scene(), "NEWmessagePanel").visible());
}

TEST_F(ChatTest, TheNewestLineStandsWholeAndAMenuBesideItsHead) {
  for (int i = 0; i < 20; i++) dataCenter->cache().insert("ChatHistory", line("world", "关羽", std::to_string(i)));
  const auto chat = openChat();
  // Going to another channel and back fills the list anew, and it must stand at its end again.
  tap(*chat, "btn_system");
  tap(*chat, "btn_world");
  tick();
  // reach() is the furthest offset; a difference of 1 is let pass for rounding.
  const auto atEnd = [&] { return list->offset().y >= list->reach().y - 1; };
  EXPECT_TRUE(atEnd());
  hear(line("world", "关羽", "20"));
  EXPECT_TRUE(atEnd());

  tap(*list->row(list->count() - 1), "head_btn");
  reply("GetCommonUser", {{"userId", 50}, {"userName", "关羽"}});
  settle();
  // An open menu holds the list still, though it stood at the end. The line is announced instead,
  // and following it closes the menu.
  hear(line("world", "张飞", "21"));
  EXPECT_TRUE(named(*chat, "btnmenu_Panel").visible());
  EXPECT_TRUE(named(*chat, "NEWmessagePanel").visible());
  tap(*chat, "NEWmessagePanel");
  EXPECT_FALSE(named(*chat, "btnmenu_Panel").visible());
}

TEST_F(ChatTest, AMenuEndsWithATouchBesideIt) {
  hear(line("world", "关羽", "1"));
  const auto chat = openChat();
  const auto& menu = named(*chat, "btnmenu_Panel");
  // Not every touch of the head asks for the player: one that closes the menu sends nothing, and a
  // later one may do without asking. The answer is therefore given only if a request is there.
  const auto touchHead = [&] {
    tap(*list->row(0), "head_btn");
    if (!hasSent("GetCommonUser")) return;
    sent("GetCommonUser");
    reply("GetCommonUser", {{"userId", 50}, {"userName", "关羽"}});
  };
  touchHead();
  EXPECT_TRUE(menu.visible());
  touchHead();
  EXPECT_FALSE(menu.visible()) << "its own head closes it";
  touchHead();
  ASSERT_TRUE(menu.visible());
  const Rect words = list->worldBox();
  // A point 5 inside the corner of the list, so the touch falls on the list but beside the menu.
  Director::get().touches().began(0, {words.x + words.w - 5, words.y + 5});
  Director::get().touches().ended(0, {words.x + words.w - 5, words.y + 5});
  EXPECT_FALSE(menu.visible());
}

TEST_F(ChatTest, WhoFollowsTheNewestLinesKeepsAHundredAndFindsTheOthersAbove) {
  openChat();
  for (int i = 0; i < 130; i++) hear(line("world", "关羽", std::to_string(i)));
  EXPECT_EQ(list->count(), 100u);
  list->jumpTo(0);
  tick(2);
  EXPECT_EQ(list->count(), 110u);
  EXPECT_EQ(dynamic_cast<Text&>(named(*list->row(0), "words", "info")).text(), "20");
}

TEST_F(ChatTest, ALineGoesOutOnItsChannelAndOnlyWhatWasSentIsErased) {
  const auto chat = openChat();
  auto& field = dynamic_cast<Input&>(named(*chat, "input_btn_Panel", "TextField_1"));
  field.setText("诸位");
  tap(*chat, "enter_btn");
  // A refused line stays in the field, which is why the country channel can send the same words
  // below without typing them again.
  EXPECT_EQ(toast(), "您的小喇叭不足，无法在世界频道发言");
  tap(*chat, "btn_union");
  EXPECT_EQ(toast(), "你还没有加入公会");
  tap(*chat, "btn_coutry");
  tap(*chat, "enter_btn");
  EXPECT_EQ(sent("ChatContext"), (Value{{"channelType", "country"}, {"context", "诸位"}}));
  // The field is changed while the request is under way. The answer is for the shorter text, so
  // the longer one must not be erased.
  field.setText("诸位将军");
  reply("ChatContext", line("country", "刘玄德", "诸位"));
  EXPECT_EQ(field.text(), "诸位将军");
}

TEST_F(ChatTest, APrivateLineLightsItsTabUntilItsPartnerIsOpen) {
  const auto chat = openChat();
  const Node& point = named(*chat, "btn_personal", "red_point");
  hear(line("private", "关羽", "大哥"));
  EXPECT_TRUE(point.visible());
  chat->chatWithPerson("关羽");
  EXPECT_FALSE(point.visible());
  EXPECT_EQ(list->count(), 2u) << "the line and the heading";
  hear(line("private", "关羽", "速来"));
  EXPECT_FALSE(point.visible());
  // A line from someone other than the open partner lights the tab but doesn't enter the list, so
  // the last words stay those of 关羽.
  hear(line("private", "张飞", "俺也来"));
  EXPECT_TRUE(point.visible());
  EXPECT_EQ(lastWords(), "速来");
}

TEST_F(ChatTest, AVoiceLineIsHeldSpokenAndSentWithItsWords) {
  Device::pretend(Device::Platform::Android);
  // Each call to the shell is answered with an empty text, so the test itself has to play the
  // recorder through tell() and the files it writes.
  Native::setShell([](auto&, auto&, auto&) { return std::optional<std::string>(""); });
  soundLoader = CSoundManager::instance();
  voice = std::make_shared<CVoice>();
  const std::string folder = Files::writableDir() + "fileVoice/";
  std::filesystem::create_directories(folder);
  // Messages from the shell are handed to the main thread: notify leaves them, run() delivers them
  // and the tick lets the page react.
  const auto tell = [&](const char* name, const std::string& text) {
    Native::notify(name, {text});
    MainThread::run();
    tick();
  };
  {
    const auto chat = openChat();
    tap(*chat, "btn_coutry");
    tap(*chat, "switch_btn_talk");
    Node& talk = named(*chat, "talk_btn_Panel", "talk_btn");
    auto& touches = Director::get().touches();
    const Vec2 place = talk.worldBox().middle();
    touches.began(0, place);
    tell("GVoiceOnRmsChanged", "1200");
    EXPECT_EQ(named(*chat, "volume4").opacity(), 255);
    EXPECT_NE(named(*chat, "volume5").opacity(), 255);
    touches.ended(0, place - Vec2{0, 300});  // slid off
    // Words for a recording that was thrown away may still arrive late, and must not be sent.
    tell("GVoiceOnResults", R"({"content":{"item":["lost"]}})");
    EXPECT_FALSE(hasSent("ChatContext"));

    touches.began(0, place);
    // No real time passes in a test, so the clock is moved on while the button is held.
    now += 3000;
    Files::write(folder + "test2.mp3", "clip");
    touches.ended(0, place);
    tell("GVoiceOnResults", R"({"content":{"item":["攻城"]}})");
    EXPECT_EQ(sent("ChatContext")["context"].text(), "攻城");
    reply("ChatContext", {{"channelType", "country"}, {"voice", {{"voiceId", "v-1"}, {"seconds", 3}}}});
    // The clip is kept under the voiceId from the answer, so the line can find its sound by that
    // id.
    EXPECT_EQ(Files::read(folder + "v-1.mp3"), "clip");
    // The clock hasn't moved since the last recording, so this press comes too soon.
    touches.began(0, place);
    touches.ended(0, place);
    EXPECT_EQ(toast(), "您说话太频繁了");
    // An id with a path in it gets no file name.
    EXPECT_EQ(ChatVoice::fileOf("../x"), "");
    chat->remove();
    tick();
  }
  voice = nullptr;
  soundLoader = nullptr;
  Native::setShell({});
  Device::pretend(Device::Platform::Desktop);
}
}  // namespace qel::ui
