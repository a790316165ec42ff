#include "data/user/UserDataMerge.hpp"

#include "data/user/CompareRecords.hpp"
#include "records/user/chara.hpp"
#include "records/user/escape.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/mission.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"
#include "records/user/ranking.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"

#include <tuple>

namespace Shared
{

namespace
{

constexpr auto MergedLists = std::tuple(&UserData::Vips, &UserData::Charas, &UserData::PlayerStyles,
    &UserData::AbilityPanels, &UserData::PartyCharas, &UserData::PartyExtras, &UserData::Staminas, &UserData::Weapons,
    &UserData::WeaponCollections, &UserData::WeaponMaterials, &UserData::WeaponUpgradeSupports,
    &UserData::WeaponLimitBreakItems, &UserData::Spirits, &UserData::SpiritCollections, &UserData::SpiritMaterials,
    &UserData::SpiritAddMaxLvMaterials, &UserData::Monoliths, &UserData::Accessorys, &UserData::AccessoryCollections,
    &UserData::Titles, &UserData::Friends, &UserData::BasicItems, &UserData::WorldLayers, &UserData::CampSets,
    &UserData::Dungeons, &UserData::WorldLayerBonds, &UserData::CharaBonds, &UserData::Destinys,
    &UserData::TemporaryDestinys, &UserData::Bookmarks, &UserData::KingSigns, &UserData::Keywords,
    &UserData::DungeonEventFlags, &UserData::DramaFlags, &UserData::DramaScenes, &UserData::Maps, &UserData::MapPlaces,
    &UserData::Quests, &UserData::Missions, &UserData::RescueMissions, &UserData::EscapeMissions,
    &UserData::WalldefenseMissions, &UserData::CommonEventMissions, &UserData::RescueInfos, &UserData::RescueClears,
    &UserData::Escapes, &UserData::EscapeInfos, &UserData::EventItems, &UserData::StarOfFates,
    &UserData::PanelPointItems, &UserData::Stills, &UserData::GachaBarStamps, &UserData::Gachas,
    &UserData::WalldefenseInfos, &UserData::Exchanges, &UserData::HomeEvents, &UserData::GachaTickets,
    &UserData::Purchases, &UserData::Foods, &UserData::QuestTickets, &UserData::TrialPlayDatas,
    &UserData::CharaBondRewards, &UserData::StoryTourInfos, &UserData::EventGachaDatas, &UserData::SeasonChallengeInfos,
    &UserData::SeasonChallengeWeekInfos, &UserData::MagicStoneDatas, &UserData::MagicStoneMaterialDatas,
    &UserData::ContributionDatas, &UserData::ContributionPointDatas);

constexpr auto SingleRecords = std::tuple(&UserData::Profile, &UserData::Camp, &UserData::PlayingQuestData,
    &UserData::AgeData, &UserData::RescuePlayingData, &UserData::EscapePlayingData);

template <class Members, class F>
void ForEach(const Members& members, F&& visit)
{
    std::apply([&visit](auto... member) { (visit(member), ...); }, members);
}

template <class T>
List<Ref<T>> Merged(const List<Ref<T>>& held, const List<Ref<T>>& update, bool overwrite)
{
    if (update.IsAbsent() || (held.IsAbsent() && (overwrite || !update.empty())))
        throw std::runtime_error("a list to merge is missing: " + std::string(RecordOf<T>::Info.Name));
    if (overwrite)
        return update;
    List<Ref<T>> merged = held;
    for (const Ref<T>& record : update)
        PutRecord(merged, record);
    return merged;
}

template <class T>
void DropDeleted(List<Ref<T>>& list)
{
    std::erase_if(list, [](const Ref<T>& record) { return record->Delete > 0; });
}

} // namespace

void MergeUserData(UserData& user, const UserData& update, bool overwrite)
{
    UserData merged; // only what changes
    ForEach(MergedLists,
        [&](auto list)
        {
            if (overwrite || !(update.*list).IsAbsent())
                merged.*list = Merged(user.*list, update.*list, overwrite);
        });

    ForEach(MergedLists,
        [&](auto list)
        {
            if (overwrite || !(update.*list).IsAbsent())
                user.*list = std::move(merged.*list);
        });
    ForEach(SingleRecords,
        [&](auto record)
        {
            if (update.*record)
                user.*record = update.*record;
        });
}

void DeleteUserDataRecord(UserData& user)
{
    DropDeleted(user.Weapons);
    DropDeleted(user.Accessorys);
    DropDeleted(user.Spirits);
}

} // namespace Shared
