#include "events/league/WclManager.h"

DESCRIBE(WclManager) {}
