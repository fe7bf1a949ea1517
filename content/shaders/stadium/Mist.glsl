// Mist over the pitch. It fades towards the wall behind the goal, which would cut it off in a line.
#define WEATHER
#define MIST
#include "Particle"
