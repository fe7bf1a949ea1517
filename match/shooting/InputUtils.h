#pragma once
// Converts a swipe's pixels into units: inches on a screen of the base size. So a swipe over the same share of the
// screen counts the same on every screen of that shape.

class InputUtils {
public:
    static float dpi();
    static float screenInches();  // the diagonal
    static float baseScreenInches();
    static void SetBaseScreenInches(float inches);

    static float screenToUnits();
    static float unitsToScreen() { return 1 / screenToUnits(); }
};
