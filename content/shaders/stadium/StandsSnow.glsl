// Snow on the ledges of the stands.
#define SNOW
#include "stadium/StandsOpen"
