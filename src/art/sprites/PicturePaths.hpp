// The picture of whatever the player has or gets, for AssetImage. Empty for none, and for what has no picture.
#pragma once
#include "core/App.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/battle_names.hpp"
#include "records/user/chara_names.hpp"
#include "records/user/gear_names.hpp"
#include "records/user/item_model_names.hpp"

#include <string>

namespace App
{

std::string GetPicturePath(const ItemModel* item);
std::string GetPicturePath(const WeaponData* weapon);
std::string GetPicturePath(const SpiritData* spirit);
std::string GetPicturePath(const AccessoryData* accessory);
std::string GetPicturePath(const MagicStoneData* stone);
std::string GetPicturePath(const PlayerStyleData* style); // the face, in the clothes that the player has chosen
std::string GetPicturePath(MstAttributionEnum attribution); // its sign
std::string GetPicturePath(const MstAbilityCategoryRecord* category); // the same

} // namespace App
