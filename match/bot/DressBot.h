#pragma once
#include "match/types.h"

// Gives the bot of a mini-game, whom no server announces, a ball and clothes at random. A plain ball takes the colours
// of the red and blue game.
void DressBot(AISkillLevel skillLevel, bool plainBall);
