#pragma once
// The maker's own pages.
#include "engine/scene/Component.h"

class CompanyInfoManager : public engine::Component {
public:
    static CompanyInfoManager* Instance();  // or none

    void DisplayMoreGamesPage();
    void DisplayCorporateInfo();
    void DisplayPrivacyPolicy();
    void DisplayTermsAndConditions();
};
