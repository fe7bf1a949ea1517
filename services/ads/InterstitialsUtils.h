#pragma once
#include <string>

enum class VideoPlayResult;

// The ways out of a match's results, on which a video may be shown.
class InterstitialsUtils {
public:
    // Goes there at once, and may ask for a break. No name: the main page; the shop opens as a popup.
    static void ShowAdBreakOrGoToPage(const std::string& pageName, bool isBackButton);
    static void CompleteInterstitialFlow(VideoPlayResult result);
};
