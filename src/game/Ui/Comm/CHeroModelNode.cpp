/*
 * Makes a hero's figure from different kinds of key. Each factory has resHelper turn its key into
 * the path of a skeleton file, and the constructor loads that file, places the figure and starts
 * its standing animation.
 */
#include "game/Ui/Comm/CHeroModelNode.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
CHeroModelNode::Made CHeroModelNode::create(int64_t heroId, float scale, int pose) {
  const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId);
  return createWithEntId(hero ? int64_t(hero->sysHeroId) : 0, scale, pose);
}

CHeroModelNode::Made CHeroModelNode::createWithEntId(int64_t sysHeroId, float scale, int pose) {
  return make<CHeroModelNode>(resHelper->getSkeletonPathByEntityId(sysHeroId).json, scale, pose);
}

CHeroModelNode::Made CHeroModelNode::createWithAtlas(const std::string& model, float scale, int pose) {
  return make<CHeroModelNode>(resHelper->getSkeletonPath(model).json, scale, pose);
}

CHeroModelNode::Made CHeroModelNode::createWithIcon(const Key& icon, float scale, int pose) {
  return make<CHeroModelNode>(resHelper->getSkeletonPathByIcon(icon).json, scale, pose);
}

CHeroModelNode::Made CHeroModelNode::createWithRandom(float scale, int pose) {
  return make<CHeroModelNode>(resHelper->getSkeletonPathByRandom().json, scale, pose);
}

CHeroModelNode::CHeroModelNode(const std::string& json, float scale, int pose) {
  setSize({150, 100});
  setAnchor({0.5f, 0});
  skeleton_ = add(make<Skeleton>(json, scale));
  skeleton_->setScale(scale);  // twice on purpose: figures are as large as the square of the scale
  // Half of the width of 150, at the bottom: together with the anchor this puts the feet on the
  // node's own position. Change size and offset together.
  skeleton_->setPosition({75, 0});
  stand(pose);
}

// Pose 2 has its own animation; other values fall back to stand01.
void CHeroModelNode::stand(int pose) { skeleton_->queue(pose == 2 ? "stand02" : "stand01", true); }
void CHeroModelNode::walk() { skeleton_->queue("walk01", true); }
}  // namespace qel::ui
