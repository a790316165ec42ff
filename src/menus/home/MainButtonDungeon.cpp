/*
 * Dresses the story button with a town, its picture, a sign for limited-time dungeons and a line
 * of news. Everything is worked out in Initialize from master data, the user's progress and the
 * stored last selection, and stays as it is until Initialize runs again. FindTown chooses the
 * town; GetNews prefers a current balloon and looks for an unvisited challenge only after the main
 * story is complete.
 */
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/map/CalcMapOpen.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/map/StoryMaps.hpp"
#include "menus/home/HomeButton.hpp"
#include "records/master/common.hpp"
#include "records/master/home.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

// The way to the story: the town that it leads to, and what has opened there.
class MainButtonDungeon final : public HomeButton
{
public:
    void Initialize(bool isOpen, const std::string& lockMessage) override
    {
        HomeButton::Initialize(isOpen, lockMessage);
        const auto layer = FindTown();
        UIUtil::SetText(_placeName, FieldOf(layer, &MstWorldLayerRecord::PlaceName));
        UIUtil::SetText(_layerName, FieldOf(layer, &MstWorldLayerRecord::LayerName));
        // OrderNo counts from 1, the pictures from 0. Orders below 1 take the first picture and
        // orders past the end the last: with 5 pictures, order 3 gives index 2 and order 9 gives
        // index 4. _places needs at least one entry, or at() throws.
        const auto town = size_t(std::max(FieldOf(layer, &MstWorldLayerRecord::OrderNo), 1)) - 1;
        _place->Picture = _places.at(std::min(town, _places.size() - 1));
        UIUtil::SetDisplay(_limitedDungeonInfo, !Hub<StoryMaps>()->GetLimitedTimeDungeonMap().empty());
        const std::string news = GetNews();
        UIUtil::SetText(_progressText, news);
        // An empty line hides the whole sign, so GetNews returns an empty string to say that there
        // is nothing new.
        UIUtil::SetDisplay(_newOpenLayerInfo, !news.empty());
    }

private:
    void Bind(SceneFields& fields) override
    {
        // The base class binds the button, lock, badge and balloon; without this call its handles
        // would stay unbound.
        HomeButton::Bind(fields);
        fields.Bind(
            NAMED(_placeName, _layerName, _progressText, _newOpenLayerInfo, _limitedDungeonInfo, _place, _places));
    }

    // Where the map begins after a tap: with a town that opens then or is new, else with the one that was looked at
    // last.
    static Ref<const MstWorldLayerRecord> FindTown()
    {
        const auto& master = Master();
        Ref<const MstWorldLayerRecord> next;
        // Of the maps found here, only those of Origin difficulty in a main story town count. The
        // lowest OrderNo wins, whatever order the maps come in.
        for (const auto& map : Shared::CalcMapOpen::CalcMapOpenExec(master, Hub()->User(), TimeUtil::ServerTime()))
        {
            const auto layer = master.Get<MstWorldLayerRecord>().Get(map->WorldLayerId);
            if (map->QuestDifficultyType == MstQuestDifficultyEnum::Origin && layer
                && layer->LayerType == MstWorldLayerTypeEnum::MainStory && (!next || layer->OrderNo < next->OrderNo))
                next = layer;
        }
        if (next)
            return next;
        // The id is used as a map id, and below 1 means none. A new town comes first, then the
        // last selected map if it is still open at its last difficulty, then the first playable
        // map.
        int64_t id = MapMarks::GetFirstNewTown();
        if (id < 1 && Hub<StoryMaps>()->IsOpenMap(AppPrefs::GetLastSelectMapId(), AppPrefs::GetLastSelectDifficulty()))
            id = AppPrefs::GetLastSelectMapId();
        return GetWorldLayerRecord(master, id < 1 ? FieldOf(GetPlayableFirstMap(), &MstMapRecord::Id) : id);
    }

    static std::string GetNews()
    {
        // A balloon for DungeonSelect ends the search even if its text is empty, and the sign is
        // then hidden.
        for (const auto& balloon : GetCurrentBalloon())
            if (balloon->ButtonType == MstHomeButtonTypeEnum::DungeonSelect)
                return balloon->Text;
        if (!IsStoryComplete())
            return {};
        const auto layer = FindNewChallenge();
        return layer ? Message::Get(MstMessageTypeEnum::ChallengeDungeonOpenInfo, {layer->LayerName}) : "";
    }

    static bool IsCleared(const MstMapPlaceRecord* place, MstQuestDifficultyEnum difficulty)
    {
        const auto quest = GetPlaceQuest(place, Master(), difficulty);
        // A place without a quest at this difficulty counts as cleared, so it can't hold up the
        // story. Otherwise one clear is enough.
        return !quest || FieldOf(GetQuestData(&Hub()->User(), quest->Id), &QuestData::ClearCnt) > 0;
    }

    static bool IsStoryComplete()
    {
        const auto& master = Master();
        constexpr auto Origin = MstQuestDifficultyEnum::Origin;
        return std::ranges::all_of(master.Get<MstWorldLayerRecord>(),
            [&](const MstWorldLayerRecord& layer)
            {
                // Towns outside the main story, and those with a nonzero TutorialFlag, pass
                // without a check.
                if (layer.LayerType != MstWorldLayerTypeEnum::MainStory || layer.TutorialFlag)
                    return true;
                // The achieved mark is needed but not enough: the floors of the town's Origin map
                // are checked as well.
                if (!Hub<StoryMaps>()->IsAchievedWorldLayer(layer.Id))
                    return false;
                const int64_t map = FieldOf(GetMapRecord(&layer, master, Origin), &MstMapRecord::Id);
                // Places that are not floors pass, whether their quest is cleared or not.
                return std::ranges::all_of(GetMapPlace(master.Get<MstMapPlaceRecord>(), map),
                    [](const auto& place) { return !IsFloorPlace(place) || IsCleared(place, Origin); });
            });
    }

    // The first of the player's challenges where they have never been.
    static Ref<const MstWorldLayerRecord> FindNewChallenge()
    {
        const auto& master = Master();
        constexpr auto Challenge = MstQuestDifficultyEnum::Challenge;
        // Sorting a separate list leaves the user's own Maps in their order.
        auto maps = List<Ref<MapData>>(Hub()->User().Maps);
        // Being stable, the sort keeps entries with the same MapId, such as two difficulties of
        // one map, in the order they had.
        std::ranges::stable_sort(maps, {}, [](const auto& map) { return map->MapId; });
        for (const auto& map : maps)
        {
            const auto start = GetMapStartPlace(master.Get<MstMapPlaceRecord>(), map->MapId);
            const auto quest = GetPlaceQuest(start, master, Challenge);
            // New means that the quest at the map's start has no record at all. A record with a
            // ClearCnt of 0 already counts as a visit, so a challenge that was tried and lost is
            // no longer announced.
            if (map->Difficulty == Challenge && quest && !GetQuestData(&Hub()->User(), quest->Id))
                return GetWorldLayerRecord(master, map->MapId);
        }
        return nullptr;
    }

    Handle<Label> _placeName, _layerName, _progressText;
    Handle<SceneObject> _newOpenLayerInfo, _limitedDungeonInfo;
    Handle<Image> _place;
    std::vector<std::string> _places; // a picture for each town, in their order
};

HOVRA_COMPONENT(MainButtonDungeon)

} // namespace App
