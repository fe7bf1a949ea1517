// Flat layers at one height: what comes later lies on top.
#pragma queue 2600
#pragma depth Test
#include "map/Scenery"
