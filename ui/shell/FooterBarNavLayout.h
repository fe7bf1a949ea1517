#pragma once
// Where the footer's buttons lie: four of them, or three without the friends; in Persian the first one is on the right.
class FooterBar;

class FooterBarNavLayout {
public:
    static void Apply(FooterBar* footer);
};
