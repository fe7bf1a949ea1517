#pragma once
#include <string>

// The flags that stand in for pictures of leagues that aren't there.
class TierImageFallbacks {
public:
    static std::string ResolveLogoId(const std::string& logoImageId);        // itself when there is none for it
    static std::string ResolveSnapId(const std::string& backgroundImageId);  // or empty
};
