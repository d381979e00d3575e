#pragma once
#include "Rows.h"

/// Has a hero's values follow from his kind, level and growth, from what he wears and from the technologies.
void reckonHero(Value& hero, const Rows& techs);
