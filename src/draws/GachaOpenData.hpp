#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "draws/GachaManager.hpp"
#include "records/master/player_style_names.hpp"
#include "records/master/spirit_names.hpp"

namespace App
{

// A coat or a Glim that has found its owner, and how it is presented.
struct GachaOpenData
{
    int64_t StyleId = 0, SpiritId = 0; // one of them is 0
    bool IsNew = false; // else the player has one already
    bool IsPickup = false; // what everybody hopes for
    bool IsRare = false;
    bool IsKeyCharacter = false; // who stands for an answer of the town
    std::string WorldLayerName; // of that town
    List<Ref<ItemModel>> DuplicateItemModels; // what came in place of another one
    Ref<const MstPlayerStyleRecord> StyleRecord;
    Ref<const MstSpiritRecord> SpiritRecord;

    bool IsStyle() const { return StyleId > 0; }
    int64_t GetRarity() const;
    int GetRank() const; // 0 to 2

    // In the order of the items. While the player may draw anew, each is new only once: the setting keeps which.
    static List<Ref<GachaOpenData>> Create(GachaManager::OpenSetting& setting, const MasterdataAccessor& master);
    // For the page with all of them: the first one of each that was new to the player.
    static void RestoreNew(const List<Ref<GachaOpenData>>& units, const GachaManager::OpenSetting& setting,
        const MasterdataAccessor& master);
};

} // namespace App
