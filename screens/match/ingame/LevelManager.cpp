#include "screens/match/ingame/LevelManager.h"

DESCRIBE(LevelManager) {}
