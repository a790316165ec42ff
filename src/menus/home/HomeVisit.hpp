#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"

namespace App
{

// What all screens between two visits at home have in common with it.
struct HomeVisit
{
    static inline bool ForceOpenUpgradeMenu = false; // the home opens it when it comes, and takes this back

    static bool CheckRelogin(); // true: the day has changed, and the player is on the way to the title
    static Routine CheckReloginAndWait(); // then it never ends
    static Routine LoginAgain(); // something has begun that only a login brings; never ends
    static void PlayHomeBgm();
};

} // namespace App
