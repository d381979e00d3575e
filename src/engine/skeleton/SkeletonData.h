#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Shapes.h"

/// What a skeleton file holds: bones, the shapes on them and the animations. Shared by all figures made of it.
///
/// One statement a line, comments have `#` in front; places in the space of the bone, angles in degrees clockwise:
///   bone NAME PARENT X Y [TURN [SCALEX SCALEY [ALPHA]]]   PARENT is "-" for none
///   shape BONE TOP BOTTOM EDGE WIDTH X,Y X,Y X,Y ...        gradient from top to bottom; EDGE is "-" for no outline
///   line BONE COLOR WIDTH X,Y X,Y ...
///   glow BONE MIDDLE RIM X,Y X,Y X,Y ...                  light over what lies below; the first point is the middle
///   anim NAME SECONDS                                     what follows belongs to it:
///   key BONE x|y|turn|sx|sy|alpha smooth|linear|step TIME:VALUE ...   x, y and turn added to the set-up, the others in its place
///   event TIME NAME
///   twin NAME OTHER                                       the other animation, mirrored
/// Shapes are drawn in the order of the file.
struct SkeletonData {
  /// Where a bone stands against its parent.
  struct Pose {
    float x = 0, y = 0, turn = 0, sx = 1, sy = 1, alpha = 1;
  };
  struct Bone {
    std::string name;
    int parent = -1;
    Pose setup;
  };
  struct Part {
    int bone;
    bool light;
    shapes::Mesh mesh;
  };
  enum class Way { Smooth, Linear, Step };
  struct Key {
    float time, value;
  };
  struct Track {
    int bone;
    float Pose::* value;
    Way way;
    std::vector<Key> keys;
    float at(float time) const;
  };
  struct Event {
    float time;
    std::string name;
  };
  struct Animation {
    std::string name;
    float seconds = 0;
    std::vector<Track> tracks;
    std::vector<Event> events;  // in the order of their times
    bool mirrored = false;
    int drawn = 0;  // the same for a twin, which shows the other's poses mirrored
  };

  std::vector<Bone> bones;  // parents first
  std::vector<Part> parts;
  std::vector<Animation> animations;
  Rect bounds;  // around all that is ever shown

  const Animation* animation(std::string_view name) const;
  /// Where the bones stand in an animation, or in the set-up without one.
  std::vector<Pose> poses(const Animation* animation, float time) const;
  struct Placed {
    Affine at;
    float alpha;
  };
  /// The bones in the space of the root.
  void place(const std::vector<Pose>& poses, const Affine& root, std::vector<Placed>& bones) const;
  /// Reads a file's text; throws a runtime_error that names the line.
  static SkeletonData parse(std::string_view text);

 private:
  void measure();
};

/// The skeletons there are, by name: "skeleton/zhaoyun" and "skeleton/zhaoyun.json" are our file "skeleton/zhaoyun.skel".
namespace skeletons {
/// Reads it at the first call and keeps it, so calling ahead makes it ready. A missing or broken one is logged and has nothing in it.
std::shared_ptr<const SkeletonData> load(std::string_view name);
/// Forgets what was read; figures on the screen keep theirs.
void clear();
}  // namespace skeletons
