// Parts of the stands with soft openings and outlines: arches, fringes.
#pragma queue Transparent
#pragma blend Alpha
#pragma depth Test
#define OPEN
#include "stadium/Stands"
