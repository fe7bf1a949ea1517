#pragma once
// The maker's own pages, which a library of the phone shows. Without that library nothing happens.
#include <string>

#include "engine/scene/Component.h"

class CompanyInfoManager : public engine::Component {
public:
    static constexpr const char* kLibrary = "juskservices";

    static CompanyInfoManager* Instance();  // or none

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
