// Drops, flakes and petals: particles under the scene's light, which keep out of the eye.
#define WEATHER
#include "Particle"
