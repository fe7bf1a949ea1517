// The glare of floodlights.
#pragma queue Transparent
#pragma blend Add
#pragma depth Test
#pragma fog Off
#define GLARE
#include "stadium/Stands"
