#include "events/WclManager.h"

static const auto type = engine::Describe<WclManager>("WclManager");
