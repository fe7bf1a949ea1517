#include "economy/balls/BallsBonuses.h"

DESCRIBE(BallsBonuses) {}
