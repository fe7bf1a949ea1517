// Light in the air over the pitch. It fades towards the ground, which would cut it off in a line.
#define PITCH
#include "Particle"
