#pragma once
// Shows the publisher's own pages through a native library. Without that library nothing happens.
#include <string>

#include "engine/scene/Component.h"

class CompanyInfoManager : public engine::Component {
public:
    static constexpr const char* kLibrary = "juskservices";

    static CompanyInfoManager* Instance();  // or nullptr

    void DisplayMoreGamesPage() { Display("DisplayMoreGamesPage"); }
    void DisplayCorporateInfo() { Display("DisplayCorporateInfo"); }
    void DisplayPrivacyPolicy() { Display("DisplayPrivacyPolicy"); }
    void DisplayTermsAndConditions() { Display("DisplayTermsAndConditions"); }

    void OnCreate() override;
    void OnEnd() override;

private:
    void Display(const std::string& entryPoint);
    void UseStub(const std::string& reason);

    bool usesStub_ = false;
};
