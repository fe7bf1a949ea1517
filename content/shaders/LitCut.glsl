// Lit things with holes or ragged edges: hair, leaves, fringes.
#pragma queue AlphaTest
#pragma cull Off
#define CUT
#include "Lit"
