/*
 * Opens an SDL window with an OpenGL ES 2 context, hands the player's touches and typing to the
 * director and the keyboard's field, and draws the running scene through a GlCanvas. Events come
 * in by `input`, which sorts them to `touch` or `type`; pictures go out by `drawScene`, which
 * `draw` and `picture` share. Places from SDL are first turned into drawable pixels and then into
 * the director's world. Window, context and canvas are made in that order, as each needs the one
 * before, and are taken down backwards.
 */
#include "engine/Window.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/Device.h"
#include "engine/Director.h"
#include "engine/Keyboard.h"
#include "engine/Log.h"
#include "engine/gl/GlCanvas.h"

namespace {
constexpr int kMouse = 0;  // the mouse's number among the fingers; real ones count from 1

// Without a field that takes typing the event is dropped. Whatever is neither text nor composing
// is read as a key press, so `input` must send no other kinds here.
void type(const SDL_Event& event) {
  Keyboard::Field* field = Keyboard::field();
  if (!field) return;
  if (event.type == SDL_TEXTINPUT) return field->typed(event.text.text);
  if (event.type == SDL_TEXTEDITING) return field->composing(event.edit.text, event.edit.start > 0);
  const auto key = event.key.keysym.sym;
  // After pasting the code runs on to the table below, which has no entry for V, so nothing else
  // happens. Plain letters come as SDL_TEXTINPUT, not from here.
  if (key == SDLK_v && event.key.keysym.mod & KMOD_CTRL) field->typed(Device::paste());
  constexpr std::pair<SDL_Keycode, Keyboard::Key> kKeys[] = {
      {SDLK_BACKSPACE, Keyboard::Key::Back}, {SDLK_DELETE, Keyboard::Key::Delete},  {SDLK_LEFT, Keyboard::Key::Left},
      {SDLK_RIGHT, Keyboard::Key::Right},    {SDLK_HOME, Keyboard::Key::Home},      {SDLK_END, Keyboard::Key::End},
      {SDLK_RETURN, Keyboard::Key::Enter},   {SDLK_KP_ENTER, Keyboard::Key::Enter}, {SDLK_TAB, Keyboard::Key::Tab}};
  for (auto& [code, meaning] : kKeys)
    if (code == key) return field->pressed(meaning);
}

void touch(SDL_Window* window, const SDL_Event& event) {
  auto& director = Director::get();
  auto& touches = director.touches();
  int width = 0, height = 0;
  // The comparison leans on SDL numbering down, up and motion one after the other. A finger's
  // place is a fraction of the window from 0 to 1, so it is multiplied by the drawable size.
  if (event.type >= SDL_FINGERDOWN && event.type <= SDL_FINGERMOTION) {
    SDL_GL_GetDrawableSize(window, &width, &height);
    const Vec2 at = director.worldFromPixel(event.tfinger.x * float(width), event.tfinger.y * float(height));
    // The lower 30 bits plus 1 fit an int and can't be 0, which is the mouse: SDL's finger 0
    // becomes 1.
    const int finger = int(event.tfinger.fingerId & 0x3fffffff) + 1;
    if (event.type == SDL_FINGERDOWN) return touches.began(finger, at);
    if (event.type == SDL_FINGERMOTION) return touches.moved(finger, at);
    return touches.ended(finger, at);
  }
  // The mouse counts in the window's points, of which a pixel of a fine display is a part.
  int points = 0;
  SDL_GetWindowSize(window, &points, &height);
  SDL_GL_GetDrawableSize(window, &width, &height);
  // A window 800 points wide with 1600 pixels gives 2, so the mouse at point 100 is at pixel 200.
  // The 1 guards against dividing by a width of 0.
  const float fine = float(width) / float(std::max(points, 1));
  if (event.type == SDL_MOUSEWHEEL) {
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    return touches.wheel(director.worldFromPixel(float(x) * fine, float(y) * fine), event.wheel.preciseY);
  }
  if (event.type == SDL_MOUSEMOTION) return touches.moved(kMouse, director.worldFromPixel(float(event.motion.x) * fine, float(event.motion.y) * fine));
  // Motion was handed on above whether or not a button is held; presses and releases count for the
  // left button alone.
  if (event.button.button != SDL_BUTTON_LEFT) return;
  const Vec2 at = director.worldFromPixel(float(event.button.x) * fine, float(event.button.y) * fine);
  event.type == SDL_MOUSEBUTTONDOWN ? touches.began(kMouse, at) : touches.ended(kMouse, at);
}
}  // namespace

Window::Window(const std::string& title, Size size, bool offscreen) {
  if (offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  // Otherwise SDL would also report a finger as a mouse, and one touch would arrive twice under
  // two numbers.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the game to the front counts in it
  const auto must = [](bool good, const char* what) {
    if (!good) throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
  };
  must(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "no display");
  const std::string driver = SDL_GetCurrentVideoDriver();  // without a display SDL takes one that nobody sees
  // A driver that was asked for by hint, as for `offscreen` above, passes; one without a picture
  // that SDL fell back on by itself counts as no display.
  if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && (driver == "offscreen" || driver == "dummy")) throw std::runtime_error("no display");
  SDL_StopTextInput();  // SDL begins with it on
  // These have to be set before the window is created, because SDL chooses the window's format by
  // them.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_LoadLibrary(nullptr);  // stays for good: drivers forget memory when they are unloaded
  window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.w), int(size.h),
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  must(window_, "no window");
  context_ = SDL_GL_CreateContext(window_);
  must(context_, "no OpenGL ES 2");
  SDL_GL_SetSwapInterval(0);  // the frame loop keeps its own time
  // The canvas calls OpenGL in its constructor, so it needs the context that was just created and
  // made current.
  canvas_ = std::make_unique<GlCanvas>();
  Director::get().setWindow(int(this->size().w), int(this->size().h));
}

Size Window::size() const {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window_, &width, &height);
  return {float(width), float(height)};
}

// The canvas deletes its programs and textures through the context, so it goes first; left to the
// member's own destruction it would go after the context.
Window::~Window() {
  canvas_.reset();
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(window_);
}

// Works through the queue until it is empty. On SDL_QUIT it returns at once, and events behind it
// stay in the queue.
bool Window::input() {
  for (SDL_Event event; SDL_PollEvent(&event);) {
    switch (event.type) {
      case SDL_QUIT: return false;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Director::get().setWindow(int(size().w), int(size().h));
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Director::get().touches().canceled(kMouse);  // its end may never be told
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERUP:
      case SDL_FINGERMOTION:
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
      case SDL_MOUSEMOTION:
      case SDL_MOUSEWHEEL: touch(window_, event); break;
      case SDL_TEXTINPUT:
      case SDL_TEXTEDITING:
      case SDL_KEYDOWN: guarded("typing", [&] { type(event); }); break;
      default: break;
    }
  }
  return true;
}

void Window::drawScene() {
  canvas_->begin(int(size().w), int(size().h), Director::get().visibleSize());
  Director::get().draw(*canvas_);
  canvas_->end();
}

void Window::draw() {
  if (SDL_GetWindowFlags(window_) & SDL_WINDOW_MINIMIZED) return;
  drawScene();
  SDL_GL_SwapWindow(window_);
}

// With `leavesOut` off, textures that may wait are sent at once, so the picture is complete. It is
// read without a swap, as the back buffer's content is undefined after one.
Pixels Window::picture() {
  canvas_->leavesOut = false;
  drawScene();
  canvas_->leavesOut = true;
  return canvas_->read();
}
