#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/Bar.h"

namespace qel::ui {
/// A progress bar with a spark at its end.
class SparkBar {
 public:
  explicit SparkBar(const Ref<Bar>& bar) : bar_(bar), spark_(bar->add(make<Skeleton>("effect_plist/xinShou_JinDuTiao.json"), 1)) {
    spark_->play("fire", true);
    setPercent(0);
  }
  void setPercent(float percent) {
    bar_->setPercent(percent);
    spark_->setPositionFraction({percent / 100, 0.5f});
  }

 private:
  Ref<Bar> bar_;
  Ref<Skeleton> spark_;
};
}  // namespace qel::ui
