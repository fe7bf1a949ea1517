// What flies up from the ground, in the ground's own colour.
#define GROUND
#include "Particle"
