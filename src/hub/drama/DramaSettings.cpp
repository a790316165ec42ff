/*
 * Gathers all that a story asks about the player from the master data, the user's records and the
 * dungeon run in progress. The public Create methods differ only in the mode that they hand to
 * CreateDramaSettingImpl, which names the scene and the layer, lets AddPlayer fill in the player's
 * side, and then settles how the town looks. What was decided during a run isn't in the user's own
 * records yet, so flags and destinies from the run are laid over them.
 */
#include "hub/drama/DramaSettings.hpp"

#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"

#include <set>

namespace App
{

namespace
{

// The border itself is included: a style whose layer is 1001 is looked at, one with 1000 or 0 is
// passed over.
constexpr int64_t FirstLayerWithGuests = 1001;

} // namespace

Ref<DramaSetting> DramaSettings::CreateDramaSetting(
    int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId) const
{
    return CreateDramaSettingImpl(worldLayerId, partyCharaIds, dramaSceneId, {});
}

Ref<DramaSetting> DramaSettings::CreateDungeonDramaSetting(
    int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId, int64_t questId) const
{
    return CreateDramaSettingImpl(worldLayerId, partyCharaIds, dramaSceneId, {.IsDungeon = true, .QuestId = questId});
}

Ref<DramaSetting> DramaSettings::CreateCampDramaSetting(
    int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId, int64_t questId) const
{
    // The quest is handed over for its difficulty only. IsDungeon isn't set, so the king signs are
    // not worked out as for a dungeon.
    return CreateDramaSettingImpl(worldLayerId, partyCharaIds, dramaSceneId, {.QuestId = questId});
}

Ref<DramaSetting> DramaSettings::CreateEndingDramaSetting(
    int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId) const
{
    return CreateDramaSettingImpl(worldLayerId, partyCharaIds, dramaSceneId, {.IsEnding = true});
}

Ref<DramaSetting> DramaSettings::CreateRecollectionDramaSetting(
    int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId) const
{
    return CreateDramaSettingImpl(worldLayerId, partyCharaIds, dramaSceneId, {.IsRecollection = true});
}

Ref<DramaSetting> DramaSettings::CreateDramaSettingImpl(
    int64_t worldLayerId, const List<int64_t>& partyCharaIds, int64_t dramaSceneId, const Mode& mode) const
{
    // An unknown scene gives null, so callers have to check before they play anything.
    if (dramaSceneId < 1 || !Master().Get<MstDramaSceneRecord>().Get(dramaSceneId))
        return nullptr;
    const auto setting = MakeRef<DramaSetting>();
    // Scene and layer must be set before AddPlayer runs, because it looks up the choices read
    // before by the one, and the bonds and destinies by the other.
    setting->DramaId = dramaSceneId;
    setting->WorldLayerId = worldLayerId;
    AddPlayer(*setting);
    std::ranges::copy(partyCharaIds, std::back_inserter(setting->PartyCharaIds));
    setting->KingSigns = Hub<Destinies>()->CalcKingSignDatas(
        {.IsDungeon = mode.IsDungeon, .IsEnding = mode.IsEnding, .WorldLayerId = worldLayerId});
    // A new DramaSetting starts out as a recollection, so this line is what makes the other kinds
    // of story count as live ones.
    setting->IsRecollection = mode.IsRecollection;

    // Without a quest the town is shown by its first answer. Only a quest of the difficulty
    // Another turns on both flags, and only then is it asked whether that map has been cleared;
    // otherwise IsClearedAnother stays false.
    const auto quest = mode.QuestId > 0 ? Master().Get<MstQuestRecord>().Get(mode.QuestId) : nullptr;
    setting->IsPlayingAnother = quest && quest->QuestDifficultyType == MstQuestDifficultyEnum::Another;
    setting->IsByNight = setting->IsPlayingAnother;
    if (setting->IsPlayingAnother)
        setting->IsClearedAnother = Hub<StoryMaps>()->IsClearMap(
            GetMapId(Master().Get<MstMapRecord>(), worldLayerId, MstQuestDifficultyEnum::Another),
            MstQuestDifficultyEnum::Another);
    return setting;
}

void DramaSettings::AddPlayer(DramaSetting& setting) const
{
    setting.HeroName = Hub<Belongings>()->GetHeroNameInStory();
    setting.ChoiceReadData = FieldOf(GetDramaSceneData(&User(), setting.DramaId), &DramaSceneData::ReadFlags);
    setting.DramaFlags = GetDramaFlags();
    setting.Keywords = List<Ref<KeywordData>>::Empty();
    std::ranges::copy(User().Keywords, std::back_inserter(setting.Keywords));
    // Only the bonds of this layer are taken, and as clones, so that a change to the setting
    // doesn't reach the user's records.
    setting.WorldLayerBonds = List<Ref<WorldLayerBondData>>::Empty();
    for (const auto& bond : User().WorldLayerBonds)
        if (bond->WorldLayerId == setting.WorldLayerId)
            setting.WorldLayerBonds.push_back(Clone(bond));
    // The destinies must come first, since the guests left out are worked out from them, including
    // an answer given in the present run.
    setting.Destinies = GetDestinies(setting.WorldLayerId);
    setting.NotSelectedWorldLayerNpcCharaId = GetNotSelectedNpcs(setting.Destinies);
}

List<int64_t> DramaSettings::GetDramaFlags() const
{
    // A later list overrules an earlier one, so the user's flags go in first and those of the run
    // second. If the user has 5 and 8, and the run has 8 as not achieved and 9 as achieved, the
    // result is 5 and 9. The set also keeps the numbers rising and free of duplicates.
    std::set<int64_t> achieved;
    const auto add = [&achieved](const List<Ref<DramaFlagData>>& flags)
    {
        for (const auto& flag : flags)
            if (flag->Achieved)
                achieved.insert(flag->DramaFlagId);
            else
                achieved.erase(flag->DramaFlagId);
    };
    add(User().DramaFlags);
    const PlayingQuest& playing = *Hub<PlayingQuest>();
    if (playing.IsValidDungeonExploring())
        add(playing.DungeonExploring->TmpUser->Cache->DramaFlags);
    auto flags = List<int64_t>::Empty();
    flags.assign(achieved.begin(), achieved.end());
    return flags;
}

List<Ref<DestinyData>> DramaSettings::GetDestinies(int64_t worldLayerId) const
{
    auto destinies = List<Ref<DestinyData>>::Empty();
    // Clones again, as the list is changed below while the user's destinies have to stay as they
    // are.
    for (const auto& destiny : User().Destinys)
        destinies.push_back(Clone(destiny));
    const PlayingQuest& playing = *Hub<PlayingQuest>();
    const auto route = playing.IsValidDungeonExploring() ? playing.DungeonExploring->SelectDestinyRouteType
                                                         : MstDestinyRouteTypeFlags::Invalid;
    // The run's answer matters only if one was given and this layer has a destiny to answer. In
    // all other cases the user's destinies are returned unchanged.
    const auto answered =
        route != MstDestinyRouteTypeFlags::Invalid ? GetDestinyRecord(Master(), worldLayerId) : nullptr;
    if (answered)
    {
        // The old answer has to go before the new one is added. With both in the list,
        // GetNotSelectedNpcs would find the old one first and leave out the wrong guests.
        std::erase_if(destinies, [&answered](const auto& destiny) { return destiny->DestinyId == answered->Id; });
        destinies.push_back(MakeRef<DestinyData>(DestinyData{.DestinyId = answered->Id, .SelectRouteType = route}));
    }
    return destinies;
}

List<int64_t> DramaSettings::GetNotSelectedNpcs(const List<Ref<DestinyData>>& destinies) const
{
    auto charaIds = List<int64_t>::Empty();
    for (const auto& held : User().PlayerStyles)
    {
        const auto style = Master().Get<MstPlayerStyleRecord>().Get(held->StyleId);
        if (!style || style->AddNpcWorldLayer < FirstLayerWithGuests)
            continue;
        // A destiny is found by the number of the layer in which the guest joins. The guest is
        // listed only if that destiny is there and its route differs from the style's own. Without
        // an entry nothing has been decided, so nobody is left out. A character held in several
        // such styles is listed once for each.
        const DestinyData* destiny =
            FindFirst(destinies, [&style](const DestinyData& one) { return one.DestinyId == style->AddNpcWorldLayer; });
        if (destiny && destiny->SelectRouteType != style->DestinyRouteType)
            charaIds.push_back(style->CharaId);
    }
    return charaIds;
}

bool DramaSettings::DifficultyNpcLimit(int64_t worldLayerId) const
{
    const auto mapOf = [&](MstQuestDifficultyEnum difficulty)
    {
        return Hub<StoryMaps>()->GetMapData(
            GetMapId(Master().Get<MstMapRecord>(), worldLayerId, difficulty), difficulty);
    };
    const auto origin = mapOf(MstQuestDifficultyEnum::Origin), another = mapOf(MstQuestDifficultyEnum::Another);
    // The first answer's map must be there and cleared. The other one counts only if there is data
    // for it: Origin cleared without Another gives true, but Origin cleared with Another still
    // open gives false.
    return origin && origin->Clear && (!another || another->Clear);
}

} // namespace App
