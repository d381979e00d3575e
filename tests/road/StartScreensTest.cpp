/*
 * Tests the screens before the city: update check, login, registration, server choice, notices and
 * the new role. A web server under the test's control gives lists and notices, and its answers
 * have to be set before the screen that asks for them is started. Some tests put broken layout
 * files in the way of the screens, others set stored accounts and marks. Accounts, clock and
 * search paths outlive a single screen, so tests that change them push their accounts to the front
 * or put things back at the end.
 */
#include <filesystem>

#include "StartUp.h"
#include "engine/Credentials.h"
#include "engine/Files.h"
#include "engine/layout/Layouts.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/CNotice.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CRegisterLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/CServerListLayer.h"
#include "game/Ui/Start/CStartGameLayer.h"
#include "game/Ui/Start/ChangeAccountLayer.h"
#include "road/Road.h"

namespace qel::ui {
struct StartScreensTest : Road {
  // Builds servers with the ids 1 to `count`, all of them leading to the same game server. `last`
  // is a text that may hold several ids separated by commas, "0" standing for none; `flag` is the
  // same for the whole list.
  Value serverList(int count, const char* last, int flag = 2) {
    Value servers = Value::list();
    for (int i = 1; i <= count; i++)
      servers.push({{"id", i}, {"name", "服" + std::to_string(i)}, {"status", 2}, {"flag", flag}, {"ip", "127.0.0.1"}, {"port", game.port()}});
    return {{"lastServerId", last}, {"groups", {{"serverList", servers}}}};
  }
  CSelectServerLayer& select(const Value& list) {
    // The answer is set first, as the screen asks for the list on its own. The result of `until`
    // isn't passed on: if no server comes, the caller's own check fails. The `&` in the id tests
    // that it arrives whole in the request.
    web.answer("list", list);
    auto& screen = startOn<CSelectServerLayer>(Value{{"uId", "a&b"}});
    until([&] { return !screen.dataServer().isNothing(); });
    return screen;
  }
  // Rows without a text of that name are left out, so a place in the result equals the row's place
  // only if every row has one.
  static std::vector<std::string> textsOf(ListView& list, const char* name) {
    std::vector<std::string> texts;
    for (auto& row : list.rows())
      if (auto* text = dynamic_cast<Text*>(row->find(name))) texts.push_back(text->text());
    return texts;
  }
  /// An update has brought a faulty layout; gives its file.
  static std::string spoil(const std::string& layout) {
    const std::string file = packageDir() + "config/ui/Login/" + layout + ".layout";
    // The directory is everything before the last slash, which also works for names that begin
    // with `../`.
    std::filesystem::create_directories(file.substr(0, file.rfind('/')));
    EXPECT_TRUE(Files::write(file, "panel bkgPanel\n   nonsense"));
    // The written file counts only once the search paths include the package, and layouts read
    // before must be forgotten, or the old one would be used. The paths stay changed until the
    // test sets them back.
    setSearchPaths(true);
    layouts::clear();
    return file;
  }
  // The cast is to a reference, so a node of another kind throws instead of giving null.
  template <class Screen> static ListView& listIn(const char* panel) { return dynamic_cast<ListView&>(named(shown<Screen>(), panel, "serverListView")); }
};

TEST_F(StartScreensTest, NamesAndPasswordsAreLettersAndDigits) {
  const struct {
    const char *name, *password, *fault;
  } cases[] = {{"zhao1", "abc", "用户名不能少于6个字符！"},
               {"zhaoyun", "abc", "密码不能少于6个字符！"},
               {"zhao_yun", "123456", "用户名包含特殊字符！"},
               {"zhaoyun", "123 456", "密码包含特殊字符！"},
               {"zhaoyun云", "123456", "用户名包含非法字符！"},
               {"zhaoyun", "12345云", "密码包含非法字符！"},
               {"zhaoyun1", "ABCxyz019", ""}};
  // The first fault found is the one reported: "zhao1" with "abc" is too short twice, and the name
  // is named. A sign such as `_` or a space gets another message than a Chinese character. An
  // empty text means that the input is accepted.
  for (auto& c : cases) EXPECT_EQ(CRegisterLayer::checkInput(c.name, c.password), c.fault) << c.name << " " << c.password;
}

TEST_F(StartScreensTest, AFaultyUpdateOfTheFirstScreensGoes) {
  const struct {
    const char* layout;
    bool hasPlayed;
  } cases[] = {{"CCTV"}, {"Login_UpdateCheck_Layer"}, {"../common/bombTips"}, {"Login_UpdateCheck_Layer", true}, {"loginLayer", true}};
  for (auto& c : cases) {
    const std::string file = spoil(c.layout);
    // Somebody who has played comes back to the login scene directly, without the start screen in
    // between.
    if (c.hasPlayed) {
      Logic->setEnterLoginSceneType(EnterLoginSceneType::START_LOGIN);
      Director::get().replace(SceneManager->getSceneById(SceneId::Login));
      frame();
    } else {
      despiteDownloads([this] { start(); });
    }
    // Either screen will do; what counts is that the player isn't stuck.
    EXPECT_TRUE(until([] { return isShown<CLoginLayer>() || isShown<CSelectServerLayer>(); })) << c.layout;
    // The client must have deleted the faulty file itself, otherwise the next start would stumble
    // over it again.
    EXPECT_FALSE(Files::exists(file));
  }
  setSearchPaths(false);
}

TEST_F(StartScreensTest, AFaultyUpdateBarsNobodyFromTheGame) {
  auto& login = startOn<CLoginLayer>();
  if (isShown<CRegisterLayer>()) ASSERT_TRUE(reach<CRegisterLayer>("close_btn"));  // a test before has left an account
  frame();
  // Each layout is spoiled just before its screen opens, so every step of the way meets its own
  // fault and must still lead on.
  spoil("Register_Layer");
  login.showRegisterLayer();
  ASSERT_TRUE(reach<CRegisterLayer>("close_btn"));
  spoil("RegisterSuccess_Layer");
  ASSERT_TRUE(reach<CLoginLayer>("fast_btn"));
  ASSERT_TRUE(reach<CRegisterSuccessLayer>());
  spoil("selectServer_Layer");
  ASSERT_TRUE(reach<CRegisterSuccessLayer>("login_btn"));
  // The start button is of use once a server is chosen, so this has to come before the tap.
  ASSERT_TRUE(serverKnown());
  spoil("../CreateRole/NewRole_Country_Layer");
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  EXPECT_TRUE(reach<CCreateUser>());
  // The next test must not look into the package directory any more.
  setSearchPaths(false);
}

TEST_F(StartScreensTest, ANameIsRegisteredOnce) {
  // Begins at a new login screen each time, so the second registration carries nothing over from
  // the first.
  const auto enter = [this](const char* password) {
    startOn<CLoginLayer>().showRegisterLayer();
    for (auto [field, text] : {std::pair("userIDbkg", "zhouyu1"), {"passWordbkg", password}})
      dynamic_cast<Input&>(named(shown<CRegisterLayer>(), field, "inputinfo")).setText(text);
    EXPECT_TRUE(reach<CRegisterLayer>("finish_btn"));
  };
  enter("abc123");
  EXPECT_TRUE(until(isShown<CSelectServerLayer>)) << toast();
  // The name is the same and the password another, so the refusal must rest on the name alone.
  enter("xyz789");
  EXPECT_TRUE(until([] { return toast() == "该账号已被注册！"; })) << toast();
}

/// Without a keyring the secrets end with the program.
TEST_F(StartScreensTest, AnAccountWithoutItsSecretsIsAskedForItsPassword) {
  now += 3600000;  // later than all accounts of tests before
  // The clock moves on before each account, which makes zhaoyun1 the latest and guanyu1 the one
  // before. The secret is then emptied, while the account itself stays known.
  for (const char* name : {"guanyu1", "zhaoyun1"}) {
    holdClock(++now);
    Login::inst().setTokenForTest({{"uId", name}, {"token", "t"}, {"expire", "1"}, {"account", name}, {"passwd", "123456"}});
    Credentials::set("token " + std::string(name), "");
  }
  const auto name = [] { return dynamic_cast<Input&>(named(shown<CRegisterLayer>(), "userIDbkg", "inputinfo")).text(); };
  start();
  // Without its secret the account can't be logged in silently, so the form appears with the name
  // filled in.
  ASSERT_TRUE(reach<CRegisterLayer>());
  EXPECT_EQ(name(), "zhaoyun1");

  select(serverList(1, "0"));
  ASSERT_TRUE(reach<CSelectServerLayer>("switch_btn"));
  ASSERT_TRUE(reach<ChangeAccountLayer>());
  auto& accounts = dynamic_cast<ListView&>(named(shown<ChangeAccountLayer>(), "userID_ListView"));
  // The list is sorted by last use: guanyu1 is second, in the row that is tapped next.
  EXPECT_EQ(textsOf(accounts, "ID")[1], "guanyu1");
  Director::get().touches().tap(*accounts.row(1));
  ASSERT_TRUE(reach<CRegisterLayer>());
  EXPECT_EQ(name(), "guanyu1");
  // With the clock at 1 both accounts are used once more, which gives them the oldest time instead
  // of the newest.
  holdClock(1);
  for (const char* name : {"guanyu1", "zhaoyun1"}) Login::inst().changeAccount(name);  // the last for no test to come
}

TEST_F(StartScreensTest, AKeyringThatIsOpenedLateFillsInThePassword) {
  // The address leads nowhere, so no real keyring of the machine takes part.
  setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", 1);
  // Two hours more make this account the latest, ahead of those left by other tests.
  holdClock(now += 7200000);
  Login::inst().setTokenForTest({{"uId", "u"}, {"token", ""}, {"expire", "1"}, {"account", "machao1"}, {"passwd", "123456"}});
  start();
  ASSERT_TRUE(reach<CRegisterLayer>());
  const auto& password = dynamic_cast<Input&>(named(shown<CRegisterLayer>(), "passWordbkg", "inputinfo"));
  EXPECT_EQ(password.text(), "");
  Credentials::set("token machao1", "t");
  // The secret is put in place first and the loading follows. The form that is already open must
  // then fill its field, so `password` stays valid only while that screen does.
  Credentials::load();
  EXPECT_TRUE(until([&] { return password.text() == "123456"; }));
}

TEST_F(StartScreensTest, TheServerUsedLastIsChosenAndMarked) {
  // With no server used before, the one with the highest id is taken.
  EXPECT_EQ(select(serverList(41, "0")).dataServer()["id"].num(), 41);
  ASSERT_TRUE(reach<CSelectServerLayer>("server_btn"));
  ASSERT_TRUE(reach<CServerListLayer>());
  // Tabs cover twenty ids each, the newest first. The first is called 41-60 although 41 is its
  // only server, hence the single row below.
  EXPECT_EQ(textsOf(listIn<CServerListLayer>("tagPanel"), "title"), (std::vector<std::string>{"41-60区", "21-40区", "1-20区"}));
  EXPECT_EQ(listIn<CServerListLayer>("allServer_Panel").count(), 1u);

  // Of several used servers the first in the text wins, not the highest.
  EXPECT_EQ(select(serverList(41, "12,7")).dataServer()["id"].num(), 12);
  EXPECT_EQ(web.requests().back()["body"]["accName"].text(), "a&b");
  ASSERT_TRUE(reach<CSelectServerLayer>("server_btn"));
  ASSERT_TRUE(reach<CServerListLayer>());
  auto& tabs = listIn<CServerListLayer>("tagPanel");
  // The servers 12 and 7 both belong to 1-20, the third tab, so the first tab has no mark.
  EXPECT_FALSE(named(*tabs.row(0), "role_mark").visible());
  EXPECT_TRUE(named(*tabs.row(2), "role_mark").visible());
  // Server 99 isn't in the list, so the choice falls back to the highest id, here 3.
  EXPECT_EQ(select(serverList(3, "99")).dataServer()["id"].num(), 3);
}

TEST_F(StartScreensTest, AClosedServerShowsTheNoticesAndLetsNobodyIn) {
  select(serverList(1, "0", 0));
  // The notices come unasked and cover the screen, so they have to be closed before the start
  // button is tapped.
  ASSERT_TRUE(reach<CNotice>("close_btn"));
  ASSERT_TRUE(reach<CSelectServerLayer>("start_btn"));
  frame();
  EXPECT_EQ(toast(), "服务器维护中...");
  // The refusal is decided in the client: the game server hasn't received a single request.
  EXPECT_TRUE(game.requests().empty());
}

TEST_F(StartScreensTest, AMissingServerListIsAskedForElevenTimesThenThePlayerIsAsked) {
  // Thirteen faults outlast the first round of attempts and the first yes, so the question comes
  // twice before the list arrives.
  web.spoil("list", "error 500", 13);
  web.answer("list", serverList(1, "0"));
  auto& screen = startOn<CSelectServerLayer>(Value{{"uId", "a"}});
  ASSERT_TRUE(reach<CConfirmDialog>("YESbtn"));
  frame();
  ASSERT_TRUE(reach<CConfirmDialog>("YESbtn"));
  EXPECT_TRUE(until([&] { return !screen.dataServer().isNothing(); }));
}

TEST_F(StartScreensTest, AnnouncementsAreReadOnceTheirTabWasTapped) {
  Value notices = Value::list();
  for (const char* id : {"n1", "n2", "n3"}) notices.push({{"id", id}, {"title", id}, {"context", std::string("第") + id + "\\n条"}});
  web.answer("infoGameNotice", notices);
  // A notice counts as read when its id is stored under itself.
  storage().set("n2", "n2");
  // Opens the board anew and gives a sign for each row, `*` with a red point and `-` without.
  // "*-*" means that the second alone has been read.
  const auto unread = [&] {
    auto& board = startOn<CNotice>();
    auto& list = dynamic_cast<ListView&>(named(board, "tagListView"));
    EXPECT_TRUE(until([&] { return list.count() == 3; }));
    for (int i = 0; i < 15; i++) frame();
    std::string marks;
    for (auto& row : list.rows()) marks += named(*row, "red_point").visible() ? '*' : '-';
    return marks;
  };
  // The first notice is on show from the beginning, yet it keeps its point: being displayed isn't
  // being read.
  EXPECT_EQ(unread(), "*-*");
  // The server writes the line break as a backslash and an n; the screen must turn the pair into a
  // real one.
  EXPECT_EQ(dynamic_cast<Text&>(named(shown<CNotice>(), "ScrollText", "info")).text(), "第n1\n条");
  const auto read = [](size_t place) { Director::get().touches().tap(*dynamic_cast<ListView&>(named(shown<CNotice>(), "tagListView")).row(place)); };
  read(2);
  EXPECT_EQ(unread(), "*--");
  read(0);  // the one that is shown
  EXPECT_EQ(unread(), "---");
}

TEST_F(StartScreensTest, ANewRoleHasACountryASexAndAName) {
  auto& screen = startOn<CCreateUser>(Value{{"minCountryId", 2}});
  EXPECT_TRUE(named(screen, "recommended_mark").visible());
  // The country given as the smallest one is recommended and also chosen at the start.
  EXPECT_TRUE(named(screen, "npc_wei").visible());
  ASSERT_TRUE(reach<CCreateUser>("wu_pic"));
  EXPECT_FALSE(named(screen, "recommended_mark").visible());
  EXPECT_TRUE(named(screen, "npc_wu").visible());
  EXPECT_FALSE(named(screen, "npc_wei").visible());
  auto& name = dynamic_cast<Input&>(named(screen, "TextField_1"));
  const std::string first = name.text();
  ASSERT_TRUE(reach<CCreateUser>("female_btn"));
  // Changing the sex must not throw away the name in the field.
  EXPECT_EQ(name.text(), first);
  // Eight characters go in and six are sent, so the name is cut before the message leaves.
  name.setText("一二三四五六七八");
  Value sent;
  // The message is caught inside the client. The listener writes into a local variable, so none
  // may be sent once the test is over.
  eventManager->listen("SendMessage", [&](const Value& message) { sent = message; });
  ASSERT_TRUE(reach<CCreateUser>("OK_btn"));
  frame();
  EXPECT_EQ(sent["name"].text(), "CreateUser");
  EXPECT_EQ(sent["body"]["userName"].text(), "一二三四五六");
  EXPECT_EQ(sent["body"]["countryId"].num(), 1);
  EXPECT_EQ(sent["body"]["sex"].num(), 1);
  EXPECT_GE(sent["body"]["icon"].num(), 7);
}

TEST_F(StartScreensTest, TheUpdateCheckIsTriedSixTimes) {
  const auto info = [] { return dynamic_cast<Text&>(named(shown<CStartGameLayer>(), "info")).text(); };
  // Five faults are used up by five attempts and the sixth one gets through. With six faults below
  // nothing is left to try, and the player is told so.
  web.spoil("update", "error 500", 5);
  start();
  EXPECT_TRUE(until([&] { return isShown<CLoginLayer>() || isShown<CSelectServerLayer>(); }));
  web.spoil("update", "error 500", 6);
  start();
  // The text is read only while the start screen is shown, as there would be no field to look into
  // otherwise.
  EXPECT_TRUE(until([&] { return isShown<CStartGameLayer>() && info() == "网络异常，请检查网络，重启游戏重试~"; }));
}
}  // namespace qel::ui
