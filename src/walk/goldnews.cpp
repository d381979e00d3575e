#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/GoldMine/CGoldenPKnewsLayer.h"
#include "game/Ui/GoldMine/GoldenUnionInviteLayer.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

static const Area goldnews("goldnews", {
    {"reports", onCity("GoldenPKnewsLayer", Value::list({Value(), "main"})), isShown<CGoldenPKnewsLayer>},
    {"alarm", [] { close<CGoldenPKnewsLayer>(); onCity("GoldenPKnewsLayer", Value::list({Value(), 2}))(); }, isShown<CGoldenPKnewsLayer>},
    {"calls", [] { close<CGoldenPKnewsLayer>(); onCity("GoldInvite", 2)(); }, isShown<GoldenUnionInviteLayer>},
    {"calls-to-dig", taps<GoldenUnionInviteLayer>("btn_collect"), isShown<GoldenUnionInviteLayer>},
});
}  // namespace walk
