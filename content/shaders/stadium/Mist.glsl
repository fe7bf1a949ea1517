// Mist over the pitch, drawn before all else that blends. It fades out towards the wall behind the goal, which would
// otherwise cut it off.
#define WEATHER
#define MIST
#include "Particle"
#pragma queue 2900
