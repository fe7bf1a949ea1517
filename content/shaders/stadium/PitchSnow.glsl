// The pitch under snow, with its lines swept.
#define SNOW
#include "stadium/Pitch"
