#pragma once
#include "engine/Value.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Text.h"
#include "layouts/parts/rankedPlayer.h"

namespace qel::ui {
/// Shows a place in a ranking: the first three have a medal, if there are any, all others their number.
void showRank(const Ref<Image>& picture, const Ref<Text>& number, int64_t rank, bool medals = true);
/// Shows who is ranked on the part `rankedPlayer`.
void showRanked(const config::parts::rankedPlayer& row, const Value& user, int64_t power);
/// Says so to whoever pulls at an end of a ranking where nothing follows.
void tellEndOfRanking(ScrollEvent end);
}  // namespace qel::ui
