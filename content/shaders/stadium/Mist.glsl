// Mist over the pitch, behind all else that blends. It fades towards the wall behind the goal, which would cut it off.
#define WEATHER
#define MIST
#include "Particle"
#pragma queue 2900
