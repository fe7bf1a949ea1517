// The pitch in the rain.
#define WET
#include "stadium/Pitch"
