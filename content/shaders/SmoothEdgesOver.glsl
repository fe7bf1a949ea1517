// Blurs the edges of a picture with transparent parts, and lays it over what is there already.
#define OVER
#include "SmoothEdges"
#pragma blend Alpha
