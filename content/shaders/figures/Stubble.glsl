// A beard so short that the skin shows through.
#define SHEER
#include "figures/Figure"
#pragma queue Transparent
#pragma blend Alpha
#pragma depth Test
