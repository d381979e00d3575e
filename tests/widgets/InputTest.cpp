/*
 * Types into input fields through the shared Keyboard and checks text, caret and events. A field
 * must be attached, by a tap or by attach, before keys reach it, and at most one holds the
 * keyboard at a time. The handler notes the events of the fixture's own field in order.
 */
#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/widgets/Input.h"
#include "support/CornerCanvas.h"

using testing::ElementsAre;

namespace {
struct InputTest : testing::Test {
  Director& director = Director::get();
  Ref<Input> input;
  std::vector<InputEvent> events;
  InputTest() {
    director.reset();
    director.push(make<Scene>());
    director.frame(0);
    input = director.running()->add(make<Input>());
    input->setPosition({200, 200});
    input->setInputHandler([this](InputEvent event) { events.push_back(event); });
  }
  ~InputTest() override { director.reset(); }
  // Goes to whichever field is attached and is lost when there is none, as on a real keyboard.
  void type(const std::string& text) {
    if (Keyboard::field()) Keyboard::field()->typed(text);
  }
  void press(Keyboard::Key key) { Keyboard::field()->pressed(key); }
  /// Of the letters that it shows.
  float width() {
    // Catches the width of the lines handed to the canvas, since unfinished text shows in the
    // drawing but not in text().
    struct : CornerCanvas {
      float width = 0;
      void text(const TextLines& lines, Rect) override { width = lines.size().w; }
    } canvas;
    input->draw(canvas);
    return canvas.width;
  }
};
}  // namespace

TEST_F(InputTest, ATapAttachesItAndATouchElsewhereDetachesIt) {
  type("lost");
  director.touches().tap(*input);
  type("刘备");
  director.touches().began(0, {600, 600});
  director.touches().ended(0, {600, 600});
  type("lost");
  EXPECT_EQ(input->text(), "刘备");
  // Two characters typed at once are told as one insertion.
  EXPECT_THAT(events, ElementsAre(InputEvent::Attached, InputEvent::Inserted, InputEvent::Detached));
}

TEST_F(InputTest, LengthsAreCharactersNotBytes) {
  input->setMaxLength(3);
  input->attach();
  type("刘备a关羽");
  EXPECT_EQ(input->text(), "刘备a");
  type("b");
  // A lower limit doesn't cut what is already there; it just stops further typing.
  input->setMaxLength(2);  // below what it holds
  type("b");
  EXPECT_EQ(input->text(), "刘备a");
  // The attaching and the first typing; the two attempts with "b" added none.
  EXPECT_EQ(events.size(), 2u) << "a full field takes nothing and tells nothing";
  input->setMaxLength(3);
  press(Keyboard::Key::Back);
  press(Keyboard::Key::Back);
  EXPECT_EQ(input->text(), "刘");
  EXPECT_EQ(input->length(), 1u);
  input->setText("一二三四");
  EXPECT_EQ(input->text(), "一二三");
  type("\n\t");
  EXPECT_EQ(input->text(), "一二三");
}

TEST_F(InputTest, AnInputMethodsUnfinishedTextIsNoTextYet) {
  input->attach();
  input->composing("liu");
  const float first = width();
  // The true adds this piece to the last, so "liubei" is drawn instead of "bei".
  input->composing("bei", true);
  EXPECT_GT(width(), first) << "a long one comes in pieces";
  EXPECT_EQ(input->text(), "");
  type("刘");
  EXPECT_EQ(input->text(), "刘");
}

TEST_F(InputTest, KeysMoveByCharacters) {
  input->attach();
  type("刘a备");
  // Two steps back from the end put the caret between 刘 and a. The x goes in there, and Delete
  // takes the a behind it.
  for (const auto key : {Keyboard::Key::Left, Keyboard::Key::Left}) press(key);
  type("x");
  press(Keyboard::Key::Delete);
  EXPECT_EQ(input->text(), "刘x备");
  press(Keyboard::Key::Home);
  // At the very start there is nothing to take, so just the Delete after it has an effect, on 刘.
  press(Keyboard::Key::Back);
  press(Keyboard::Key::Delete);
  press(Keyboard::Key::End);
  type("!");
  EXPECT_EQ(input->text(), "x备!");
}

TEST_F(InputTest, ItLetsGoOfTheKeyboardWhenItGoes) {
  auto other = director.running()->add(make<Input>());
  input->attach();
  other->attach();
  EXPECT_FALSE(input->attached());
  EXPECT_EQ(events.back(), InputEvent::Detached);
  other->remove();
  EXPECT_FALSE(Keyboard::field());
  input->attach();
  press(Keyboard::Key::Enter);
  // In a field of one line Enter also lets go of the keyboard; with wrapping it breaks the line
  // and the field stays attached.
  EXPECT_THAT(std::vector(events.end() - 2, events.end()), ElementsAre(InputEvent::Entered, InputEvent::Detached));
}

TEST_F(InputTest, TabGoesOnInTheNextFieldThatCanBeReached) {
  auto password = director.running()->add(make<Input>()), hidden = director.running()->add(make<Input>());
  password->setPosition({200, 300});
  hidden->setVisible(false);
  input->attach();
  press(Keyboard::Key::Tab);
  EXPECT_TRUE(password->attached());
  // Goes round to the first field again, past the hidden one.
  press(Keyboard::Key::Tab);
  EXPECT_TRUE(input->attached());
}

TEST_F(InputTest, SeveralLinesBreakAtItsWidthAndWhereEnterSays) {
  input->setSize({120, 60});
  input->setWrap(true);
  input->attach();
  type("东汉末年");
  press(Keyboard::Key::Enter);
  type("天下大乱\t，群雄并起");
  EXPECT_EQ(input->text(), "东汉末年\n天下大乱，群雄并起");
  EXPECT_TRUE(input->attached());
  // A line break counts as a character: 一, the break, 二, 三 and 四 make five.
  input->setMaxLength(5);
  input->setText("一\n二三四五");
  EXPECT_EQ(input->text(), "一\n二三四");
}
