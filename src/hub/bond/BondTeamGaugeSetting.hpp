#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"

#include <string>
#include <vector>

namespace App
{

// How far the crew's bond has come in a world layer: points within a step, and the steps behind it.
struct BondTeamGaugeSetting
{
    enum class PlayMode : int32_t
    {
        CountUp,
        ChangeDestiny,
        Simple
    };

    int64_t CurrentPts = 0;
    int64_t NextPts = 0;
    int32_t MaxIconNum = 0; // one a story of the record book
    int32_t BorderOverIconNum = 0; // shown lit
    int32_t AppealIconIndex = 0;
    float CurrentGaugeRate = 0;
    PlayMode Mode{};
    bool ButtonEnable = false;
    std::string DeathWord; // the title of the story that has opened
    std::vector<int64_t> BorderList; // where the steps end
    Callback<void()> OnClickCallback;
};

} // namespace App
