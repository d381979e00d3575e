/*
 * Checks coloured text with links, from the markup to what a tap on a link sends. parseMarkup cuts
 * a text into plain, coloured, link and break pieces; ColorText takes the place of a layout's Text
 * and shows them; ScrollTextView makes a long text scroll. The tests of links play the server:
 * they look at the request that a tap sends, answer it, and then check the panel or the toast that
 * follows.
 */
#include "engine/layout/Layouts.h"
#include "engine/widgets/ScrollView.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/Openers.h"
#include "game/Ui/Comm/ScrollTextView.h"
#include "support/Stage.h"

namespace qel::ui {
namespace {
/// "plain|@coloured|<User:title(1,2)>|/": the pieces, with a slash for a break.
std::string piecesOf(const std::string& text) {
  std::string all;
  for (auto& piece : parseMarkup(text)) {
    if (!all.empty()) all += "|";
    if (piece.kind == Markup::Break) all += "/";
    if (piece.kind == Markup::Plain) all += piece.text;
    if (piece.kind == Markup::Coloured) all += piece.code + piece.text;
    // Only links are written with a name, a title and parameters, so the other kinds are done
    // here.
    if (piece.kind != Markup::Link) continue;
    all += "<" + piece.link + ":" + piece.text + "(";
    for (auto& param : piece.params) all += (all.ends_with('(') ? "" : ",") + param;
    all += ")>";
  }
  return all;
}
}  // namespace

TEST(MarkupTest, TextsComeApartIntoWhatTheyAreMadeOf) {
  const struct {
    const char *text, *pieces;
  } cases[] = {
      {"", ""},
      {"[@【系统公告】]今晚国战", "@【系统公告】|今晚国战"},
      {"上\\n下\n\n", "上|/|下|/|/"},
      {"来[href=JoinCityWar,title=点击加入,param=12,2]!", "来|<JoinCityWar:点击加入(12,2)>|!"},
      {"[href = User , title = 赵云 , param = ]", "<User:赵云()>"},
      {"[href  = User,title=赵云,param=]", "[href  = User,title=赵云,param=]"},
      {"[href=User,title=  赵云,param=]", "[href=User,title=  赵云,param=]"},
      {"[href=User,title=赵云  ,param=]", "[href=User,title=赵云  ,param=]"},
      {"[href=User,title=赵,云,param=]", "[href=User,title=赵,云,param=]"},
      {"[href=User,title=[@云],param=7]", "<User:[@云](7)>"},
      {"[@前[href=User,title=云,param=]后]", "[@前|<User:云()>|后]"},
      {"[@上\\n下]", "[@上|/|下]"},
      {"[]a[@]b[?c][@d", "[]a[@]b[?c][@d"},
      {"[[%急]]", "[|%急|]"},
  };
  for (auto& [text, pieces] : cases) EXPECT_EQ(piecesOf(text), pieces);
  // A break alone does not count as a coloured part.
  EXPECT_FALSE(ColorText::hasColorParts("一\\n二"));
  EXPECT_TRUE(ColorText::hasColorParts("一[~二]"));
  EXPECT_EQ(ColorText::formatJoinCityWarHref(12, 2), "[href=JoinCityWar,title=点击加入,param=12,2]");
}

/// Whoever looks for the end of each piece through the whole text sits here for long.
TEST(MarkupTest, OfAnEndlessTextTheBeginningIsRead) {
  // The loop runs a million times, until brackets has 2000000 bytes, so a search to the end for
  // each unclosed bracket would take time quadratic in that.
  std::string brackets, breaks, letters = "a";
  while (brackets.size() < 2000000) brackets += "[%", breaks += "\\n", letters += "云";
  // Reading stops after 20000 bytes, which is also 10000 breaks of two bytes each.
  EXPECT_EQ(piecesOf(brackets), brackets.substr(0, 20000));
  EXPECT_EQ(parseMarkup(breaks).size(), 10000u);
  // One byte for the a and 6666 letters of three bytes make 19999; the next letter would end at
  // 20002 and is left out whole.
  EXPECT_EQ(piecesOf(letters), letters.substr(0, 19999)) << "up to a whole letter";
}

struct ColorTextTest : Stage {
  Ref<ColorText> show(const std::string& words, float width = 0) {
    // The plain text has to be named, placed and given its width before create, which works from
    // it.
    const auto plain = scene().add(make<Text>("原文", "text"), 0, "info");
    plain->setPosition({480, 320});
    plain->setWrap(width);
    const auto text = ColorText::create(*plain);
    text->setString(words);
    tick(2);
    return text;
  }
  void tapLink(const Ref<ColorText>& text) { tap(*text, "Button"); }
};

TEST_F(ColorTextTest, StandsInForATextOfTheLayout) {
  const auto text = show("[@甲]乙");
  // The coloured text takes over the name, so lookups by it find the new node, while the original
  // stays hidden under __info.
  EXPECT_EQ(scene().child("info"), text.get());
  EXPECT_FALSE(scene().child("__info")->visible());
  // The size is that of the bare words, without the markup.
  EXPECT_EQ(text->size(), Text("甲乙").size());
  text->setStringDontSetSize("甲乙丙丁戊");
  // The words change, but the size remains that of the text it replaced.
  EXPECT_EQ(text->size(), Text("原文").size());
  text->setString("");
  EXPECT_EQ(text->size(), Size());
}

TEST_F(ColorTextTest, MixedWordsLinksAndColoursWrapTogether) {
  const std::string link = ColorText::formatHref("User", "常山赵子龙");
  const auto text = show("[@【系统公告】]玩家" + link + "在 Country War 中[%连斩十人]，恭喜" + link + "获得称号", 200);
  EXPECT_LE(text->size().w, 200);
  EXPECT_GT(text->size().h, 4 * 26);
  // Only the links are children here; the other words add none.
  const auto links = text->childList();
  ASSERT_EQ(links.size(), 2u);
  for (Node* one : links) {
    EXPECT_TRUE(text->worldBox().contains(one->worldBox().middle()));
    EXPECT_GE(one->worldBox().x, text->worldBox().x);
  }
  // The first link stands higher than the second, as y grows upwards.
  EXPECT_GT(links[0]->position().y, links[1]->position().y);
}

TEST_F(ColorTextTest, LinksSendWhatTheyStandFor) {
  std::string card;
  // Replaces a global opener to catch the user it is given; an empty one takes its place before
  // other links are tapped.
  openers::userPanel = [&](const Value& user) { card = user["userName"].text(); };
  tapLink(show(ColorText::formatUserHref("赵云")));
  const Value asked = sent("GetCommonUser");
  EXPECT_EQ(asked["userName"].text(), "赵云");
  // The link knows only the name, so the id is left out of the request rather than sent as 0.
  EXPECT_TRUE(asked["userId"].isNothing());
  reply("GetCommonUser", {{"userName", "赵云"}});
  EXPECT_EQ(card, "赵云");
  openers::userPanel = [](auto&) {};
  // Clears the texts and panels of this step, so that the next tap finds its own link.
  scene().removeChildren();

  const auto guild = show(ColorText::formatJoinGuildHref(7));
  tapLink(guild);
  // The text goes before the answer comes, so handling the reply must not depend on it.
  guild->remove();  // the request goes on
  EXPECT_EQ(sent("ApplyJoinGuild")["guildId"].num(), 7);
  reply("ApplyJoinGuild");
  EXPECT_EQ(toast(), "已申请加入公会!");
  scene().removeChildren();

  tapLink(show(ColorText::formatJoinCityWarHref(12, 2)));
  const Value war = sent("DoUserApply");
  // Joins both numbers into one: city 12 and group 2 give 122.
  EXPECT_EQ(war["cityId"].num() * 10 + war["group"].num(), 122);
  reply("DoUserApply");
  EXPECT_EQ(toast(), "已报名!");
  scene().removeChildren();

  // The group is missing, so nothing may be sent and the player is told instead.
  tapLink(show("[href=JoinCityWar,title=点击加入,param=12]"));
  EXPECT_FALSE(hasSent("DoUserApply"));
  EXPECT_EQ(toast(), "链接错误!");
}

TEST_F(ColorTextTest, ALongTextScrolls) {
  const auto view = scene().add(make<ScrollView>());
  view->setSize({200, 100});
  const auto info = view->inner().add(make<Text>("", "text"), 0, "info");
  info->setWrap(180);
  // It is given only the view and still fills the info text inside it.
  ScrollTextView text(*view);
  text.setString("一\\n二");
  EXPECT_EQ(info->lineCount(), 2u);
  text.setString("第一条\\n第二条\\n第三条\\n第四条\\n第五条\\n第六条");
  tick();
  // Six lines are taller than the view's 100, so there must be some way to scroll.
  EXPECT_GT(view->reach().y, 0);
}
}  // namespace qel::ui
