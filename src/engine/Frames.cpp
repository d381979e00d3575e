/*
 * Loads pictures as sheets of named frames and finds the frames again by name. `sheets` owns the
 * loaded frames, while `byName` and `ahead` only watch, so a frame lives as long as its sheet or
 * someone who holds it. Textures read their pixels late; `loadBeside`, `readAhead` and `takeAhead`
 * move that reading off the drawing path. These tables are unguarded, so only the reading of
 * pixels is handed to the background.
 */
#include "engine/Frames.h"

#include <cmath>
#include <map>
#include <utility>

#include "engine/Files.h"
#include "engine/Faults.h"
#include "engine/MainThread.h"
#include "engine/TextFile.h"

namespace {
using Sheet = std::vector<std::shared_ptr<const Frame>>;
std::map<std::string, Sheet, std::less<>> sheets;
std::map<std::string, std::vector<std::weak_ptr<const Frame>>, std::less<>> byName;  // sheets may share a name: the last one has it
std::vector<std::weak_ptr<const Texture>> ahead;  // the next one last
bool readingAhead = false;

/// "a/b.pvr.ccz" is the sheet "a/b".
std::string baseOf(std::string_view file) {
  // Without a slash, npos + 1 wraps to 0. Starting behind the last slash keeps dots in folder
  // names: "a.b/c.png" becomes "a.b/c".
  const size_t folder = file.find_last_of('/') + 1;
  return std::string(file.substr(0, file.find('.', folder)));
}

void know(const std::shared_ptr<const Frame>& frame) { byName[frame->name].push_back(frame); }

std::shared_ptr<const Frame> known(std::string_view name) {
  const auto named = byName.find(name);
  if (named == byName.end()) return nullptr;
  // Frames that are gone are dropped from the end until a living one turns up. When the newest
  // sheet with a name goes, the older one's frame shows again.
  for (auto& frames = named->second; !frames.empty(); frames.pop_back())
    if (auto frame = frames.back().lock()) return frame;
  return nullptr;
}

/// What stands on a drawn tile, as large as there is room.
std::shared_ptr<const TextLines> labelOf(const std::string& text, Size size) {
  TextLook look = skin::text("tile");
  look.size = 100;
  const Size large = TextLines(text, look).size();
  // Measured at size 100, the text is scaled to fill at most 80% of the width and 62% of the
  // height. For a tile of 100 by 50 and a measured width of 200 that is min(31, 40) = 31. The
  // lower bound of 1 avoids a division by 0 for an empty text.
  look.size = std::floor(std::min(size.h * 0.62f, 80 * size.w / std::max(large.w, 1.f)));
  look.outlineWidth *= look.size / 40;
  return std::make_shared<TextLines>(text, look);
}

std::shared_ptr<const Frame> wholePicture(const std::string& file, bool small, std::optional<Pixels> pixels = {}) {
  auto frame = std::make_shared<Frame>();
  frame->name = file;
  frame->texture = std::make_shared<Texture>(file, small);
  // Must come before `size()`, which would otherwise read the file here and now.
  if (pixels) frame->texture->take(std::move(*pixels));
  frame->size = frame->texture->size();
  frame->part = {0, 0, frame->size.w, frame->size.h};
  return frame->size.w > 0 ? frame : nullptr;
}

/// Lines are "picture FILE", "scale PIXELS", "part NAME X Y W H [turned]" and "tile NAME W H LOOK COLOUR [TEXT]".
Sheet readSheet(const std::string& base, bool small) {
  Sheet sheet;
  // Nothing is read yet, so a sheet of tiles needs no picture. A "picture" or "scale" line counts
  // for the parts below it only.
  auto texture = std::make_shared<const Texture>(base + ".png", small);
  float scale = 1;  // pixels of the picture for each of the screen's design
  readLines(base + ".frames", [&](TextLine& line) {
    const auto kind = line.word();
    if (kind == "picture") {
      texture = std::make_shared<const Texture>(std::string(line.word()), small);
      return;
    }
    if (kind == "scale") {
      scale = line.number();
      if (scale <= 0) TextLine::fail("a scale is above 0");
      return;
    }
    auto frame = std::make_shared<Frame>();
    frame->name = line.word();
    if (kind == "part") {
      frame->turned = line.flag("turned");
      frame->texture = texture;
      // Braces evaluate from left to right, so the numbers are taken in the order x, y, width,
      // height.
      frame->part = {line.number(), line.number(), line.number(), line.number()};
      // A turned part lies on its side, so its sides change places: 30 by 80 pixels at scale 2
      // show as 40 by 15.
      frame->size = frame->turned ? Size{frame->part.h / scale, frame->part.w / scale} : Size{frame->part.w / scale, frame->part.h / scale};
    } else if (kind == "tile") {
      frame->size = {line.number(), line.number()};
      frame->look = &skin::box(line.word());
      frame->color = skin::color(line.word());
      if (line.more()) frame->label = labelOf(std::string(line.word()), frame->size);
    } else {
      TextLine::fail("a sheet has no \"" + std::string(kind) + "\"");
    }
    sheet.push_back(std::move(frame));
  });
  return sheet;
}
}  // namespace

std::vector<unsigned>& Texture::gpuLeftovers() {
  static auto& names = *new std::vector<unsigned>;  // textures may be the last to go
  return names;
}

Texture::~Texture() {
  // Only notes the name, so a texture can end anywhere without a call to the GPU.
  if (gpuName) gpuLeftovers().push_back(gpuName);
}

const Pixels& Texture::pixels() const {
  // A file that can't be read leaves empty pixels, which count as read and stop further tries
  // until they are forgotten.
  if (!pixels_) take(Pixels::read(file).value_or(Pixels()));
  return *pixels_;
}

void Texture::take(Pixels pixels) const {
  pixels_ = std::make_unique<Pixels>(std::move(pixels));
  // Kept apart from the pixels, so the size stays known after `forgetPixels`.
  size_ = Size{float(pixels_->width), float(pixels_->height)};
}

Size Texture::size() const {
  if (!size_) pixels();
  return *size_;
}

bool Texture::covers(int x, int y) const {
  if (covered_.empty()) {
    // The mask is built once from the alpha values. Pixels read only for it are dropped again,
    // those that were there before stay.
    const bool keep = pixels_ != nullptr;
    for (size_t i = 3; i < pixels().rgba.size(); i += 4) covered_.push_back(pixels_->rgba[i] > 25);
    if (!keep) forgetPixels();
  }
  const int width = int(size().w), height = int(size().h);
  // The bounds are checked before the index; an empty picture fails them and never reaches the
  // empty mask.
  return x >= 0 && x < width && y >= 0 && y < height && covered_[size_t(y * width + x)];
}

bool Frame::covers(Vec2 share) const {
  if (!texture) return Rect{0, 0, 1, 1}.contains(share);
  const float x = share.x, y = 1 - share.y;  // from the upper left corner
  // The upright picture's upper left corner (0, 0) lies at the upper right (1, 0) of the turned
  // part.
  const Vec2 lying = turned ? Vec2{1 - y, x} : Vec2{x, y};
  return texture->covers(int(part.x + lying.x * part.w), int(part.y + lying.y * part.h));
}

bool frames::load(const std::string& name, bool small) {
  const auto base = baseOf(name);
  // A loaded sheet stays as it is, even if `small` differs this time.
  if (loaded(base)) return true;
  Sheet sheet;
  if (Files::exists(base + ".frames")) sheet = readSheet(base, small);
  else if (auto whole = Files::exists(name) ? wholePicture(name, small) : nullptr) sheet = {whole};
  if (sheet.empty()) {
    tellMissing("texture", name);
    return false;
  }
  for (auto& frame : sheet) know(frame);
  sheets[base] = std::move(sheet);
  return true;
}

void frames::loadBeside(const std::string& picture, bool small, std::function<void()> done) {
  if (loaded(picture)) return done();
  // The path is looked up before the work is handed over, as `fullPath` changes the table of known
  // files.
  MainThread::work([path = Files::fullPath(picture)] { return Pixels::readPath(path); }, [=](std::optional<Pixels> pixels) {
    // The sheet may have been loaded by another call meanwhile; then these pixels are dropped and
    // `done` still runs.
    if (!loaded(picture)) {
      const auto frame = pixels ? wholePicture(picture, small, std::move(pixels)) : nullptr;
      if (!frame) return tellMissing("texture", picture);
      know(frame);
      sheets[baseOf(picture)] = {frame};
      frame->texture->mayWait = true;
      // Last in the list means next. Its pixels are there already, so `takeAhead` hands it out
      // without reading.
      ahead.push_back(frame->texture);
    }
    done();
  });
}

void frames::readAhead(const std::vector<std::string>& names) {
  // Goes backwards because `ahead` is taken from its end: for "a", "b" the list gets b, then a,
  // and a comes first. Neighbouring frames on the same texture add it once.
  for (size_t i = names.size(); i-- > 0;)
    if (const auto sheet = sheets.find(baseOf(names[i])); sheet != sheets.end())
      for (const Texture* last = nullptr; auto& frame : sheet->second)
        if (frame->texture && frame->texture.get() != std::exchange(last, frame->texture.get())) ahead.push_back(frame->texture);
}

std::shared_ptr<const Texture> frames::takeAhead() {
  // One picture is read at a time. It stays in the list meanwhile, and a later call finds it read,
  // removes it and returns it.
  while (!ahead.empty() && !readingAhead) {
    const auto next = ahead.back().lock();
    if (next && !next->gpuName && !next->isRead()) {
      readingAhead = true;
      MainThread::work([path = Files::fullPath(next->file)] { return Pixels::readPath(path); }, [next](std::optional<Pixels> pixels) {
        readingAhead = false;
        // If it was drawn in the meantime, the pixels aren't needed. A failed read hands over
        // empty ones, so it isn't tried again each frame.
        if (!next->gpuName) next->take(std::move(pixels).value_or(Pixels()));
      });
      break;
    }
    ahead.pop_back();
    if (next && !next->gpuName) return next;
  }
  return nullptr;
}

void frames::unload(const std::string& name) {
  const auto sheet = sheets.find(baseOf(name));
  if (sheet == sheets.end()) return;
  // Comes before the sheet is erased, as its frames are needed for the comparison. Frames held
  // elsewhere live on but can't be found by name.
  for (auto& frame : sheet->second) std::erase_if(byName[frame->name], [&](auto& other) { return other.expired() || other.lock() == frame; });
  sheets.erase(sheet);
}

std::shared_ptr<const Frame> frames::find(std::string_view name) {
  if (auto frame = known(name)) return frame;
  // A single picture may have a list of its own, which tells its scale or stands for it.
  const std::string file(name);
  const auto base = baseOf(name);
  if (base != name && !loaded(base) && Files::exists(base + ".frames") && load(base))
    if (auto frame = known(name)) return frame;
  if (!Files::exists(file)) return nullptr;
  const auto frame = wholePicture(file, false);
  // Known but in no sheet, so it lasts only while a caller holds it.
  if (frame) know(frame);
  return frame;
}

bool frames::loaded(const std::string& sheet) { return sheets.count(baseOf(sheet)) > 0; }
