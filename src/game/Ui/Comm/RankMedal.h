#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

namespace qel::ui {
/// Shows a place in a ranking: the first three have a medal, if there are any, all others their number.
void showRank(const Ref<Image>& picture, const Ref<Text>& number, int64_t rank, bool medals = true);
}  // namespace qel::ui
