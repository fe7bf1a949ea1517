#pragma once
#include <string>

enum class VideoPlayResult;

// Leaves the results of a match for another page, where a video may be shown.
class InterstitialsUtils {
public:
    // Goes to the page at once, and may then request a video. An empty name means the main page; the shop opens as a
    // popup.
    static void ShowAdBreakOrGoToPage(const std::string& pageName, bool isBackButton);
    static void CompleteInterstitialFlow(VideoPlayResult result);
};
