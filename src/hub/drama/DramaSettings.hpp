#pragma once
#include "hub/drama/DramaSetting.hpp"
#include "hub/HubBase.hpp"

namespace App
{

// What a story of any mode asks about the player: none for a scene that the design data don't know. In a dungeon the
// run's answer to the Question and its flags, which the server hasn't heard of yet, count more than what the player
// has.
class DramaSettings : public virtual HubBase
{
public:
    Ref<DramaSetting> CreateDramaSetting(
        int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId) const;
    Ref<DramaSetting> CreateDungeonDramaSetting(
        int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId, int64_t questId) const;
    Ref<DramaSetting> CreateCampDramaSetting(
        int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId, int64_t questId) const;
    Ref<DramaSetting> CreateEndingDramaSetting(
        int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId) const;
    Ref<DramaSetting> CreateRecollectionDramaSetting(
        int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId) const; // read again

    // Whether the layer's maps are cleared, that of its other answer only if the player has it.
    bool DifficultyNpcLimit(int64_t worldLayerId) const;

private:
    struct Mode
    {
        bool IsDungeon = false, IsEnding = false;
        int64_t QuestId = 0; // that plays the scene
        bool IsRecollection = false;
    };
    Ref<DramaSetting> CreateDramaSettingImpl(
        int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId, const Mode& mode) const;
    void AddPlayer(DramaSetting& setting) const;
    List<int64_t> GetDramaFlags() const;
    List<Ref<DestinyData>> GetDestinies(int64_t worldLayerId) const;
    List<int64_t> GetNotSelectedNpcs(const List<Ref<DestinyData>>& destinies) const;
};

} // namespace App
