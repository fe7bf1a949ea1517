#include "economy/BallsBonuses.h"

static const auto type = engine::Describe<BallsBonuses>("BallsBonuses");
