/*
 * Types on the number keypads and checks the limits, the editing rules and what is handed over on
 * OK. The helper type() turns a string of keys into taps and returns the display, so a test reads
 * as a series of inputs. A number above a limit leaves the keypad open with a toast.
 */
#include "game/Ui/Comm/CKeyBoardLayer.h"
#include "game/Ui/Comm/CNumKeyboard.h"
#include "support/Stage.h"

namespace qel::ui {
struct KeypadsTest : Stage {
  /// Types on a keypad: digits, "<" for backspace and "=" for OK. Gives what the display shows at the end.
  std::string type(const Ref<Node>& keypad, const std::string& keys) {
    for (char key : keys) {
      tap(*keypad->find(key == '<' ? "btn_backspace" : key == '=' ? "btn_sure" : std::string("btn_") + key));
      // OK may have closed the keypad, and then there is no display left to read.
      if (!keypad) return "";
    }
    return dynamic_cast<Text&>(named(*keypad, "info")).text();
  }
};

TEST_F(KeypadsTest, TheNumberOfTheQuickPurchase) {
  int64_t got = -1;
  const auto opened = open(CNumKeyboard::createLayer(0, {{99, "每次最多购买99个"}, {20, "今日还可以购买20个"}}, [&](int64_t n) { got = n; }));
  EXPECT_EQ(type(opened, "0"), "0");
  EXPECT_EQ(type(opened, "50"), "50");
  EXPECT_EQ(type(opened, "="), "50");
  // 50 is within 99 but above 20, so the toast is that of the limit it breaks.
  EXPECT_EQ(toast(), "今日还可以购买20个");
  settle();
  EXPECT_EQ(type(opened, "<<"), "0");
  // The eleventh digit is ignored.
  EXPECT_EQ(type(opened, "12345678901"), "1234567890");
  tick(120);
  EXPECT_EQ(type(opened, "<<<<<<<<<"), "1");
  type(opened, "<=");
  EXPECT_FALSE(opened);
  EXPECT_EQ(got, 0);
}

struct Owner : Node {
  std::string text;
  // Starts at -1 so that an empty result can be told from no call at all.
  std::optional<int64_t> got = -1;
  std::string getInputTextField() const { return text; }
  void setInputTextField(std::optional<int64_t> number) { got = number; }
};

TEST_F(KeypadsTest, ANumberForAScreen) {
  // An untouched 0 hands over nothing, while a number erased to 0 hands over 0. Leading zeros fall
  // away, and 30 itself is still allowed.
  const struct {
    const char *start, *keys;
    std::optional<int64_t> result;
  } cases[] = {{"0", "=", {}}, {"05", "=", 5}, {"0", "007=", 7}, {"12", "<<=", 0}, {"3", "0=", 30}};
  for (auto& [start, keys, result] : cases) {
    const auto owner = scene().add(make<Owner>());
    owner->text = start;
    const auto keypad = open(CKeyBoardLayer::create(*owner, 30));
    type(keypad, keys);
    EXPECT_FALSE(keypad);
    EXPECT_EQ(owner->got, result) << start << " " << keys;
  }
  const auto owner = scene().add(make<Owner>());
  const auto keypad = open(CKeyBoardLayer::create(*owner, 30));
  EXPECT_EQ(type(keypad, "31="), "31");
  EXPECT_EQ(toast(), "不能超过30");
  tick(120);
  owner->remove();
  type(keypad, "<=");  // nobody is there to get it
  EXPECT_FALSE(keypad);
}

TEST_F(KeypadsTest, MoreThanAtTheStartUpToALimit) {
  std::optional<int64_t> got;
  // Starts at 3 and allows 2 more, so 5 is the highest; the -1 below means no limit.
  const auto keypad = open(CKeyBoardLayerNew::create(3, 2, [&](auto number) { got = number; }));
  EXPECT_EQ(type(keypad, "<6="), "6");
  EXPECT_EQ(toast(), "不能超过5");
  tick(120);
  type(keypad, "<5=");
  EXPECT_EQ(got, 5);
  const auto free = open(CKeyBoardLayerNew::create(0, -1, [&](auto number) { got = number; }));
  EXPECT_EQ(type(free, "98765432109"), "9876543210");
  type(free, "=");
  EXPECT_EQ(got, 9876543210);
}
}  // namespace qel::ui
