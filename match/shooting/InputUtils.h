#pragma once
// Turns pixels of a swipe into units: inches on a screen of the base size, so that the same share of any screen of that
// shape counts the same.

class InputUtils {
public:
    static float dpi();
    static float screenInches();  // the diagonal
    static float baseScreenInches();
    static void SetBaseScreenInches(float inches);

    static float screenToUnits();
    static float unitsToScreen() { return 1 / screenToUnits(); }
};
