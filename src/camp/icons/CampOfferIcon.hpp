#pragma once
#include "camp/icons/CampIconBase.hpp"

namespace App
{

// Over whoever, or whatever, offers something. Its clips are "Default", "Loop" and "Select".
class CampOfferIcon : public CampIconBase
{
public:
    void SetSelect(bool onOff) override;
    void StartUnlockEffect() override;
};

} // namespace App
