// Snow on the ledges of the stands.
#define SNOW
#include "StandsOpen"
