// The pitch strewn with petals.
#define BLOSSOM
#include "stadium/Pitch"
