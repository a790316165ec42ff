#pragma once
#include "camp/icons/CampOfferIcon.hpp"

namespace App
{

// There is something to cook: camp/PotIcon.json
class CampPotIcon final : public CampOfferIcon
{
};

} // namespace App
