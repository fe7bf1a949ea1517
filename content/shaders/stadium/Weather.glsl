// Drops, flakes and petals: particles in the scene's light, which fade close to the camera.
#define WEATHER
#include "Particle"
