#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Text.h"

namespace qel::ui {
/// Shows a place in a ranking: the first three have a medal, if there are any, all others their number.
void showRank(const Ref<Image>& picture, const Ref<Text>& number, int64_t rank, bool medals = true);
/// Says so to whoever pulls at an end of a ranking where nothing follows.
void tellEndOfRanking(ScrollEvent end);
}  // namespace qel::ui
