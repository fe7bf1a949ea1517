#pragma once
#include <string>

// The flags that replace missing pictures of leagues.
class TierImageFallbacks {
public:
    static std::string ResolveLogoId(const std::string& logoImageId);        // the id itself if there is no flag for it
    static std::string ResolveSnapId(const std::string& backgroundImageId);  // or empty
};
