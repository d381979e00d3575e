#pragma once
#include <map>
#include <string>
#include <vector>

namespace qel {
/// How the way from one scene to another ends.
enum class SceneWay {
  Enter,    // the first scene of a login: the loading scene stays below it as the root
  Push,     // over the loading scene, which will lead back
  Pop,      // back to what lies below
  Replace,  // in place of the loading scene
  Return,   // as the change began: by what lay below
};

/// What a change of scenes loads and frees, by texture file.
struct SceneTransition {
  SceneWay way;
  std::vector<std::string> loadRes, removeRes;
};

/// All changes by their key, "2to4" from the main city to the world map. Devices short of memory load less ahead.
std::map<std::string, SceneTransition> sceneTransitions(bool enoughMemory);

/// Sheets that most screens of the city show, the first needed first.
const std::vector<std::string>& sheetsOfScreens();

/// Groups of textures that the great screens of the main city load for themselves when memory is short.
namespace ModuleName {
inline constexpr char Main_Activity[] = "main_activity", Main_Bag[] = "main_bag", Main_Formation[] = "main_formation", Main_Hero[] = "main_hero",
                      Main_Jjc[] = "main_jjc", Main_Pub[] = "main_pub", Main_Risk[] = "main_risk", Main_Smithy[] = "main_smithy", Main_Tower[] = "main_tower";
}
/// The files of such a group; none for another name.
const std::vector<std::string>& moduleTextures(const std::string& moduleName);

/// Whether a texture, named exactly so, is kept in half the memory.
bool isSmallTexture(const std::string& file);
}  // namespace qel
