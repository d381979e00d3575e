/*
 * Checks the way from the text of a layout file to live nodes: parsing and its complaints, the
 * attributes of each kind of node, and the structs that bind nodes by name. The parser tests read
 * from strings in memory; the others build windows in a running scene, from the game's own layouts
 * or from files written to a temporary folder. A frame has to pass before places are measured,
 * because sizes and positions are settled there. Search paths, layouts and the director are shared
 * by the whole process, so the fixture clears them after each test.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Layouts.h"
#include "engine/layout/Timeline.h"
#include "engine/widgets/Bar.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/DigitLabel.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/PageView.h"
#include "engine/widgets/RadialBar.h"
#include "layouts/layers/MainCityUI.h"
#include "layouts/layers/numberKeyLayer.h"
#include "layouts/parts/Illustrations_Panel.h"
#include "layouts/ui/Login/serverChange_Layer.h"
#include "layouts/ui/common/bombTips.h"
#include "support/Named.h"
#include "support/TempDir.h"

using testing::ElementsAre;
using testing::HasSubstr;
using namespace qel::config;

namespace {
// The frame in the constructor makes the pushed scene the running one, and running() is asked
// after it. The director owns the scene, so the raw pointer holds until the reset.
struct LayoutTest : testing::Test {
  Director& director = Director::get();
  Scene* scene = nullptr;
  LayoutTest() {
    Files::addSearchPath("src/game");
    director.reset();
    director.push(make<Scene>());
    director.frame(0);
    scene = director.running();
  }
  ~LayoutTest() override {
    Files::clearSearchPaths();
    layouts::clear();
    director.reset();
  }
};

// A node of another class throws std::bad_cast here, which fails the test by itself.
template <class T> T& get(Node& root, const char* name) { return dynamic_cast<T&>(*root.child(name)); }

/// What reading this text as a layout complains about.
std::string complaint(const std::string& text) {
  // Stands in for the disk: an empty optional means that there is no such file, and the included
  // parts are looked up under parts/.
  const auto reader = [&](const std::string& file) -> std::optional<std::string> {
    if (file == "a.layout") return text;
    if (file == "parts/two.layout") return "panel a\npanel b\n";
    if (file == "parts/circle.layout") return "include of=circle\n";
    return {};
  };
  try {
    LayoutFile::read("a", reader);
  } catch (const std::exception& error) { return error.what(); }
  return "";
}
}  // namespace

TEST(LayoutFileTest, BrokenFilesNameFileLineAndReason) {
  const std::pair<const char*, const char*> cases[] = {
      {"panel a\n\nbutten b\n", "a.layout:3: \"butten\" is no kind of node"},
      {"panel a\n   text b\n", "a.layout:2: indent by two spaces a level"},
      {"panel a\n    text b\n", "a.layout:2: indent by two spaces a level"},
      {"panel a\n\ttext b\n", "a.layout:2: indent by two spaces a level, not by tabs"},
      {"text a \"x\n", "a.layout:1: the text has no closing quote"},
      {"text a \"x\" \"y\"\n", "a.layout:1: a node has one text"},
      {"text a b\n", "a.layout:1: \"b\" is no \"name=value\""},
      {"text 1a\n", "a.layout:1: \"1a\" is no name"},
      {"text a gab=3\n", "a.layout:1: text has no \"gab\""},
      {"image a skin=well\n", "a.layout:1: image has no \"skin\""},
      {"panel a w=wide\n", "a.layout:1: \"wide\" is no value for w"},
      {"panel a at=middle\n", "a.layout:1: \"middle\" is no value for at"},
      {"panel a{4..1}\n", "a.layout:1: \"a{4..1}\" is an empty series"},
      {"panel a{1..2}\n  text b w={}\ntext c w={}\n", "a.layout:3: \"{}\" stands outside of a series"},
      {"row\n  text a\ntext a\n", "a.layout:3: a second \"a\" beside the first"},
      {"include a\n", "a.layout:1: parts/a.layout is not found"},
      {"include\n", "a.layout:1: say which part: of=NAME"},
      {"include a of=two\n", "a.layout:1: a part with a name has one node on top"},
      {"include of=circle\n", "parts/circle.layout:1: parts include each other in a circle"},
      {"panel a\ntimeline\n  track b x 0:0\n", "a.layout:3: no node b stands above"},
      {"panel a\ntimeline\n  track a x 3:0 2:1\n", "a.layout:3: frames must rise"},
      {"panel a\ntimeline\n  clip a 3\n", "a.layout:3: a timeline has lines"},
  };
  for (auto& [text, expected] : cases) EXPECT_THAT(complaint(text), HasSubstr(expected)) << text;
  // All of this has to pass together: remarks, Windows line ends, a series of names, and an
  // escaped quote and {} within the text.
  EXPECT_EQ(complaint("# a remark\r\npanel a w=50% at=br,-4,4 tint=#ffffff # another\r\n  button b_{x,y} \"say \\\"{}\\\"\"\r\n"), "");
}

TEST_F(LayoutTest, AWindowIsBoundByTheNamesOfItsFile) {
  auto tips = layouts::add<ui::common::bombTips>(*scene);
  EXPECT_EQ(tips.maskPanel->size(), scene->size());
  // The scene is 960 x 640, so a panel of 480 x 300 in the middle begins at (480 / 2, 340 / 2).
  EXPECT_EQ(tips.bkgPanel->worldBox(), (Rect{240, 170, 480, 300}));
  EXPECT_EQ(tips.bkgPanel.YESbtn.title->text(), "确定");
  EXPECT_EQ(director.touches().tap(*tips.bkgPanel.YESbtn), tips.bkgPanel.YESbtn.get());
  tips.bkgPanel.NObtn->setVisible(false);
  // Hiding just marks the row; the remaining button moves to the middle of the window when the
  // frame lays it out.
  director.frame(0);
  EXPECT_EQ(tips.bkgPanel.YESbtn->worldBox().middle().x, 480) << "the other one takes no room any more";

  auto city = layouts::add<layers::MainCityUI>(*scene);
  auto& entries = city.base_panel.rightbottomPanel.rightbottomPanel;
  EXPECT_FALSE(entries.gvgbtn.red_point->visible());
  EXPECT_EQ(entries.gvgbtn.title->text(), "天下");
  EXPECT_TRUE(Timeline::of(*city)->play("hide"));

  auto keys = layouts::add<layers::numberKeyLayer>(*scene);
  EXPECT_EQ(keys.bkgPanel.btn_Panel.btn_(7).title->text(), "7");
  EXPECT_THROW(keys.bkgPanel.btn_Panel.btn_(10), std::out_of_range);
  auto atlas = layouts::add<parts::Illustrations_Panel>(*scene);
  // The argument is the number in the name, not the position in the series, so counting down makes
  // no difference.
  EXPECT_EQ(atlas.color_(7), atlas.color_7) << "in a series that counts down";
  // Binding to a tree of another window throws as soon as a name isn't found, instead of leaving
  // an empty reference behind.
  EXPECT_THROW(tips.bind(*keys.maskPanel), std::runtime_error);
}

TEST_F(LayoutTest, RowsAreBoundCopiesOfTheirTemplate) {
  auto window = layouts::add<ui::Login::serverChange_Layer>(*scene);
  auto& tags = window.infoPanel.serverlistPanel.tagPanel;
  for (const char* text : {"1-20区", "21-40区"}) {
    // Append returns a bound copy, so setting its title touches neither the template nor the rows
    // before it. The template itself stays hidden.
    auto row = tags.serverListView->append(tags.serverListViewcell);
    row.title->setText(text);
  }
  director.frame(0);
  const Ref<Node> second = tags.serverListView->row(1);
  EXPECT_EQ(named(*second, "title").worldBox().middle().x, tags->worldBox().middle().x);
  EXPECT_EQ(second->size().w, tags->size().w - 16);
  EXPECT_FALSE(tags.serverListViewcell->visible());
  EXPECT_EQ(director.touches().tap(*second), second.get());
}

TEST_F(LayoutTest, AMissingNameStopsTheBinding) {
  auto tips = layouts::add<ui::common::bombTips>(*scene);
  try {
    // The struct expects another window than the one it gets. ADD_FAILURE is reached if nothing is
    // thrown, and the message must name the first missing node.
    ui::Login::serverChange_Layer().bind(*tips);
    ADD_FAILURE();
  } catch (const std::runtime_error& error) { EXPECT_STREQ(error.what(), "Node:infoPanel is not found"); }
}

TEST_F(LayoutTest, EveryKindTakesItsAttributes) {
  TempDir dir;
  std::filesystem::create_directories(dir.path + "config/layers");
  Files::addSearchPath(dir.path);
  Files::write(
      dir.path + "config/layers/kinds.layout",
      "text words w=300 at=10,20 size=30 color=#ff0000 align=r anchor=0,0 \"a\\nb\"\n"
      "digits power z=3 tag=7 \"12\"\n"
      "button plain at=50%,25% zoom=0 scale=-1,2 rotate=90 opacity=128 tint=#00ff00\n"
      "check box on=1 hidden=1\n"
      "input field max=3 password=1 \"名字\"\n"
      "bar life at=t w=50% percent=40\n"
      "radial cool percent=70\n"
      "list bag cols=3 gap=4 pad=5,6 h=200 w=200\n"
      "  panel first w=10 h=10\n"
      "scroll map dir=both at=c w=100 h=100\n"
      "  panel land w=500 h=300\n"
      "page pages w=90 h=90\n"
      "  panel one\n");
  Node& root = *scene->add(layouts::make("layers/kinds"));
  director.frame(0);
  auto& words = get<Text>(root, "words");
  EXPECT_EQ(words.position(), (Vec2{10, 20}));
  // The file holds a backslash and an n within the quotes, which the parser turns into a line
  // break.
  EXPECT_EQ(words.lineCount(), 2u);
  words.setText("a");
  director.frame(0);
  // The shorter text doesn't shrink the node, because w=300 fixes its width.
  EXPECT_EQ(words.size().w, 300);
  EXPECT_EQ(words.look().size, 30);
  EXPECT_EQ(words.look().color, (Color{255, 0, 0}));
  EXPECT_EQ(get<DigitLabel>(root, "power").z(), 3);
  EXPECT_EQ(root.child("power")->tag, 7);
  auto& plain = get<Button>(root, "plain");
  // Percentages are of the parent: half of 960 and a quarter of 640.
  EXPECT_EQ(plain.position(), (Vec2{480, 160}));
  EXPECT_EQ((Vec2{plain.scaleX(), plain.scaleY()}), (Vec2{-1, 2}));
  EXPECT_EQ(plain.opacity(), 128);
  EXPECT_EQ(plain.zoom(), 0);
  EXPECT_TRUE(get<CheckBox>(root, "box").on());
  EXPECT_FALSE(root.child("box")->visible());
  auto& field = get<Input>(root, "field");
  field.typed("12345");
  // What is typed beyond max=3 is cut off, not refused as a whole.
  EXPECT_EQ(field.text(), "123");
  EXPECT_EQ(get<Bar>(root, "life").percent(), 40);
  EXPECT_EQ(root.child("life")->size().w, 480);
  EXPECT_EQ(get<RadialBar>(root, "cool").percent(), 70);
  auto& bag = get<ListView>(root, "bag");
  // The panel indented below the list becomes its first row and doesn't need to be appended by
  // code.
  EXPECT_EQ(bag.count(), 1u);
  EXPECT_EQ(bag.margin(), 4);
  // The upper edge of the row lies 5 below that of the list, as the first number of pad says: 200
  // - 5 = 195.
  EXPECT_EQ(bag.row(0)->worldBox().y + 10, bag.worldBox().y + 195);
  // Reach is how far the content can be moved: 500 - 100 across and 300 - 100 upwards.
  EXPECT_EQ(get<ScrollView>(root, "map").reach(), (Vec2{400, 200}));
  EXPECT_EQ(get<PageView>(root, "pages").inner().children().front()->size(), (Size{90, 90}));
}

TEST_F(LayoutTest, PicturesAreLookedUpForEachWindow) {
  TempDir dir;
  std::filesystem::create_directories(dir.path + "config/layers");
  Files::addSearchPath(dir.path);
  Files::write(dir.path + "config/layers/late.layout", "image late pic=late.png\n");
  // Each call builds another window from the same layout. A picture that was missing the first
  // time must be found the second time, so the failed search can't be remembered with the layout.
  const auto shown = [&] { return get<Image>(*scene->add(layouts::make("layers/late")), "late").picture(); };
  EXPECT_EQ(shown(), "");
  // Four pixels of four bytes each, which makes the 16.
  Pixels{2, 2, std::vector<uint8_t>(16, 255)}.writePng(dir.path + "late.png");
  EXPECT_EQ(shown(), "late.png");
}

TEST_F(LayoutTest, LayoutsAreFoundByTheirFileName) {
  // Neither the folder nor the ending fits the layout's own path, so the bare file name decides.
  EXPECT_TRUE(layouts::make("res/serverChange_Layer.csb")->find("serverListViewcell"));
  EXPECT_THROW(layouts::make("res/nothing.csb"), std::runtime_error);
}

TEST_F(LayoutTest, TemplatesFillPanelsAndPagesToo) {
  auto window = layouts::add<ui::Login::serverChange_Layer>(*scene);
  auto& tags = window.infoPanel.serverlistPanel.tagPanel;
  auto& signs = window.infoPanel.serverlistPanel.signPanel;
  // The template is hidden where it stands, but its copies must be visible, in a plain panel as
  // well as in a page view.
  auto added = bound::add(*signs, tags.serverListViewcell);
  auto pages = scene->add(make<PageView>());
  pages->setSize({300, 200});
  auto page = pages->append(tags.serverListViewcell);
  director.frame(0);
  EXPECT_TRUE(added.title->shown());
  EXPECT_EQ(added->worldBox().middle().y, signs->worldBox().middle().y);
  // A page takes the size of its view, whatever size the template has.
  EXPECT_EQ(page->size(), (Size{300, 200}));
}
