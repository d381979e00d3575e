/*
 * Opens a ChatCombat panel on the CityStage bench and checks what it shows, sends and plays. Lines
 * reach it through hear(), which inserts them into the ChatHistory cache that the panel follows.
 * Accepted texts come back through the panel's callback into bubbles, while files it wants played
 * end up in HeardSounds::played. GetVoice is answered or refused by hand, so the test decides when
 * each clip arrives and can look at the state in between.
 */
#include <filesystem>

#include "city/CityStage.h"
#include "engine/Files.h"
#include "engine/MainThread.h"
#include "engine/Storage.h"
#include "engine/widgets/Input.h"
#include "game/Tools/SoundService.h"
#include "game/Ui/War/ChatCombat.h"
#include "support/Sounds.h"
#include "support/Wait.h"

namespace qel::ui {
/// Knows what is played instead of playing it.
struct HeardSounds : SoundService {
  Sound playMusic(const std::string&, bool, Finished) override { return {}; }
  Sound playEffect(const std::string&, bool, Finished) override { return {}; }
  // The comma operator stores the file name first and then yields an empty Sound, so voices can be
  // counted though nothing is played.
  Sound playOther(const std::string& file, bool, Finished) override { return played.push_back(file), Sound(); }
  Sound playSound(const std::string&, Types, bool, Finished) override { return {}; }
  void stopMusic() override {}
  void pauseMusic() override { music = false; }
  void resumeMusic() override { music = true; }
  void stopAllEffects() override {}
  int getMaxAudioInstance() const override { return 1; }
  void applyVolume(Types, bool) override {}
  void applyMute() override {}
  std::vector<std::string> played;
  bool music = true;
};

struct WarChatTest : CityStage {
  WarChatTest() {
    king().parse(Value{{"userId", 7}, {"userName", "赵云"}});
    soundLoader = sounds;
    std::filesystem::create_directories(Files::writableDir() + "fileVoice");
    storage().set("ChatShotcut.1", "杀！");
    storage().set("ChatShotcut.2", "");
    chat = open(::make<ChatCombat>("c_war_atk", 19, [this](const Value& line) { bubbles.push_back(line["context"].text()); }));
    list = Ref<ListView>(dynamic_cast<ListView*>(chat->find("ListView")));
  }
  ~WarChatTest() override { soundLoader = nullptr; }
  // The default fields fit the panel's own channel, and whatever is in more overwrites them, so a
  // caller names only what differs. Sender 50 is someone other than the player, whose userId is 7.
  void hear(const std::string& words, Value more = Value::table(), int64_t from = 50) {
    Value line{{"channelType", "c_war_atk"}, {"channelId", "19"}, {"fromUserId", from}, {"fromUserName", "马超"}, {"context", words}};
    for (auto& [field, value] : more.fields()) line.set(field.text(), value);
    dataCenter->cache().insert("ChatHistory", line);
    tick(2);
  }
  void pass(double seconds) {
    // Counts 45 ticks to a second and drops the fraction: pass(4.5) makes int(202.5) = 202 ticks.
    // Work queued for the main thread runs only after them.
    tick(int(seconds * 45));
    MainThread::run();
  }
  std::shared_ptr<HeardSounds> sounds = std::make_shared<HeardSounds>();
  Ref<ChatCombat> chat;
  Ref<ListView> list;
  std::vector<std::string> bubbles;
};

TEST_F(WarChatTest, HearsItsOwnSideAndSendsToIt) {
  hear("敌军", {{"channelType", "c_war_def"}});
  hear("别城", {{"channelId", "20"}});
  hear("上！");
  EXPECT_EQ(bubbles, std::vector<std::string>{"上！"});
  EXPECT_TRUE(named(*chat, "closePanel", "infoPanel").visible());
  // Together with the first accepted line that makes 121, of which the list keeps 100.
  for (int i = 0; i < 120; i++) hear("再上！");
  EXPECT_EQ(list->count(), 100u);

  tap(*chat, "open_btn");
  settle();
  tap(*chat, "slot1", "btn");
  EXPECT_EQ(sent("ChatContext"), (Value{{"channelType", "c_war_atk"}, {"channelId", "19"}, {"context", "杀！"}}));
  tap(*chat, "slot2", "btn_0");
  EXPECT_EQ(toast(), "喊话2尚未设置");
  tap(*chat, "send_btn");
  EXPECT_FALSE(hasSent("ChatContext"));
  eventManager->sendEvent("AutoSendChatMsg", "集结！");
  EXPECT_EQ(sent("ChatContext")["context"].text(), "集结！");

  tap(*chat, "set_btn");
  settle();
  Node& row = named(*chat, "info2");
  dynamic_cast<Input&>(named(row, "TextField_1")).setText("退！");
  tap(row, "save_btn");
  EXPECT_EQ(storage().text("ChatShotcut.2"), "退！");
  EXPECT_TRUE(named(*chat, "slot2", "btn").visible());
}

TEST_F(WarChatTest, PlaysVoicesInTurnAndPassesOverWhatCannotBeHad) {
  const auto clip = [](const char* id) { return Value{{"voice", Value{{"voiceId", id}, {"seconds", 1000000}}}}; };
  // Sender 7 is the player himself, and his own clip must not be fetched.
  hear("", clip("own"), 7);
  EXPECT_FALSE(hasSent("GetVoice"));
  for (auto id : {"a", "b", "c"}) hear("", clip(id));
  EXPECT_EQ(sent("GetVoice")["voiceId"].text(), "a");
  // A refused clip must not block the queue: the request for "b" follows without "a" ever being
  // played.
  refuse("GetVoice", 1000);
  EXPECT_EQ(sent("GetVoice")["voiceId"].text(), "b");
  const std::string spoken = Files::read("res/sound/effect_gong.mp3").value_or("");
  reply("GetVoice", {{"voiceId", "b"}, {"voice", spoken}});
  EXPECT_TRUE(waitUntil([&] { return sounds->played.size() == 1; }));
  EXPECT_FALSE(sounds->music);
  // The gap is pinned from both sides: no request after 4.5 seconds, but one by 5.5.
  pass(4.5);
  EXPECT_FALSE(hasSent("GetVoice")) << "one after the other";
  pass(1);
  EXPECT_EQ(sent("GetVoice")["voiceId"].text(), "c");
  tap(*chat, "open_btn");
  settle();
  tap(*chat, "CheckBox_autoPlay");
  EXPECT_TRUE(sounds->music);
  // This answer belongs to a request made before autoplay was switched off, so the count has to
  // stay at 1.
  reply("GetVoice", {{"voiceId", "c"}, {"voice", spoken}});
  EXPECT_EQ(sounds->played.size(), 1u) << "nobody wants to hear it any more";

  // A clip tapped by hand plays even with autoplay off, and again pauses the music until it is
  // over.
  tap(*list->row(2), "btn");
  EXPECT_TRUE(waitUntil([&] { return sounds->played.size() == 2; }));
  EXPECT_FALSE(sounds->music);
  pass(5.5);
  EXPECT_TRUE(sounds->music) << "it goes on after the clip";
}
}  // namespace qel::ui
