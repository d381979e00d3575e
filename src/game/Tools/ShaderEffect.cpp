/*
 * Registers GPU programs under names and hands nodes those names. The constructor adds the
 * programs, so the one global object has to exist before the static functions are of use; these
 * keep no state and only pass a name on, to one node or down a tree.
 */
#include "game/Tools/ShaderEffect.h"

#include "engine/Log.h"
#include "engine/Programs.h"
#include "engine/widgets/Button.h"

CShaderEffect::CShaderEffect() {
  programs::add("dark", "vec4 look() { vec4 c = at(spot) * tint; return vec4(c.rgb * 0.5, c.a); }");
  // Colours may not exceed alpha, hence the `min`: a grey of 0.4 with alpha 0.5 gives bright 0.6,
  // then 0.48, 0.72, 0.9, cut to 0.48, 0.5, 0.5.
  programs::add("frozen", R"(
    vec4 look() {
      vec4 c = at(spot) * tint;
      float bright = 1.5 * (c.r + c.g + c.b) / 3.0;
      return vec4(min(bright * vec3(0.8, 1.2, 1.5), vec3(c.a)), c.a);
    })");
  // Compares the two diagonal neighbours of a pixel: where they are equal the result is middle
  // grey, and only edges turn lighter or darker.
  programs::add("carve", R"(
    vec4 look() {
      vec3 rise = at(spot + 1.0 / size).rgb - at(spot - 1.0 / size).rgb;
      float a = at(spot).a * tint.a;
      return vec4(vec3(clamp(0.5 + 5.0 * (rise.r + rise.g + rise.b) / 3.0, 0.0, 1.0) * a), a);
    })");
  // The second term of the stride keeps the grid within 20 steps a side: radius 20 with sampleNum
  // 40 would step by 0.5, but takes 2.
  programs::add("blur", R"(
    uniform float blurRadius, sampleNum;
    vec4 look() {
      if (blurRadius <= 0.0 || sampleNum <= 1.0) return at(spot) * tint;
      const int kMost = 20;  // a loop needs a fixed end
      float stride = max(blurRadius / sampleNum, 2.0 * blurRadius / float(kMost));
      vec4 sum = vec4(0.0);
      float weights = 0.0;
      for (int i = 0; i < kMost; i++) {
        float x = float(i) * stride - blurRadius;
        if (x >= blurRadius) break;
        for (int j = 0; j < kMost; j++) {
          float y = float(j) * stride - blurRadius;
          if (y >= blurRadius) break;
          float weight = (blurRadius - abs(x)) * (blurRadius - abs(y));
          sum += at(spot + vec2(x, y) / size) * weight;
          weights += weight;
        }
      }
      return sum / weights * tint;
    })");
  programs::find("blur")->values = {{"blurRadius", {20}}, {"sampleNum", {0.1f}}};
}

void CShaderEffect::look(Node* node, const char* program) {
  if (node) node->setProgram(program);
}

void CShaderEffect::lookAndChild(Node* node, const char* program, bool shallow) {
  if (!node) return;
  node->setProgram(program);
  if (shallow) return;
  for (auto& child : node->children()) lookAndChild(child.get(), program, false);
}

void CShaderEffect::addFrozenNode(Node* node) {
  look(node, "frozen");
  if (node) cclog(node->name() + ",设置了冰冻效果");
}

void CShaderEffect::addGrayButton(Button* button) { button ? addGrayNode(button) : cclog("param can't be nil"); }
void CShaderEffect::removeGrayButton(Button* button) { button ? removeGrayNode(button) : cclog("param can't be nil"); }
