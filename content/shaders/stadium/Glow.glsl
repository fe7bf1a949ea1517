// Light in the air over the pitch. It fades out towards the ground, which would otherwise cut it off in a line.
#define PITCH
#include "Particle"
