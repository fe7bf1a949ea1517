#pragma once
#include "match/types.h"

// Dresses the bot of a mini-game at random and gives it a random ball, since no server sends them. `plainBall`: the
// default ball, which the red and blue game can colour.
void DressBot(AISkillLevel skillLevel, bool plainBall);
