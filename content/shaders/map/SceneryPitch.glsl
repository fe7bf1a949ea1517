// The pitch of a stadium on the career's map.
#define PITCH
#include "map/Scenery"
