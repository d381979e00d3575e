#pragma once
#include <map>
#include <utility>

#include "game/Tools/Updater.h"
#include "game/Ui/GoldMine/GoldWindows.h"

namespace qel::ui {
/// A mine with its collection points: shows its level, who holds which point, who clashes with whom and what is protected.
class CGoldMine {
 public:
  explicit CGoldMine(std::shared_ptr<data::CGoldMineMineData> record) : data(std::move(record)) {}
  ~CGoldMine();
  void initRefresh();
  void onClick(Vec2 touch, const CTileData& tile) const { goldWindows::tile(touch, tile); }

  bool isMyCollect(int64_t pointId) const { return data->points.count(pointId); }
  std::shared_ptr<data::CGoldMineMineCaiJiPointData> getCollectData(int64_t pointId) const { return data->points.get(pointId); }
  /// Colours the frames of the points and marks neighbours who clash; these three seconds later if `delayed`.
  void refreshClashState(bool delayed = false);
  void updateCaijiPoint(const Value& point);
  /// The protection of a point has ended.
  void clearCaijiPoint(int64_t pointId);
  /// Whether a point shows that it is protected.
  bool showsProtection(int64_t pointId) const;
  void clearCollect(int64_t pointId);
  void buildBaseInCollect(int64_t pointId, int64_t userId);

  const std::shared_ptr<data::CGoldMineMineData> data;
  /// The pairs of points whose bases clash, the lower id first, with the effect between them.
  std::map<std::pair<int64_t, int64_t>, Ref<Node>> clashInfo;

 private:
  void drawClashes();
  void refreshCaiji(const data::CGoldMineMineCaiJiPointData& point);
  std::map<int64_t, Ref<Node>> collectNodes_;  // the protection that points show
  Ref<Node> infoPanel_;
  Ticker later_;
};
}  // namespace qel::ui
