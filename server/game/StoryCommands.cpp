/*
 * Answers requests about stories, bond rewards, bookmarks and the choice of a route. The handlers
 * test a request against the master tables and the user's data, refuse it and return when
 * something doesn't fit, and otherwise record their results. Rows that change are built anew or
 * copied, and then passed to command.Change. Where a change can open more of the game, as after a
 * bookmark or a chosen route, a follow-up call on the same command comes last, once the new row is
 * recorded.
 */
#include "data/rules/chara/BondRewards.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/map/CalcBookmark.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/drama.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/protocol/debug.hpp"
#include "records/protocol/story.hpp"
#include "records/user/chara.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "server/game/Items.hpp"
#include "server/game/Maps.hpp"
#include "server/game/Stories.hpp"

#include <algorithm>

namespace Server
{

namespace
{

// Outside of quests only stories can be read that have opened, or with which an event has begun.
bool IsOffered(const Command& command, int64_t sceneId)
{
    const auto held = GetDramaSceneData(&command.User(), sceneId);
    // Each lookup hangs on the one before it: an unknown scene has no chapter, and without a
    // chapter there is no period. Then the held row alone decides.
    const auto scene = command.Master().Get<MstDramaSceneRecord>().Get(sceneId);
    const auto chapter = scene ? command.Master().Get<MstDramaChapterRecord>().Get(scene->ChapterId) : nullptr;
    const auto period = chapter ? GetEventPeriod(command.Master(), chapter->EventType, chapter->EventId) : std::nullopt;
    // Only the beginning of the period counts. If it began at 100, a story can be read at 100 and
    // still long after the event; at 99 it takes an unlocked row.
    return IsUnlock(held) || (period && period->first <= command.Now());
}

void ReadDrama(Command& command, const ProtocolReadDramaRequest& request, ProtocolReadDramaResponse& response)
{
    const DramaResultUnit* stories = request.DramaResultUnitData;
    // Emptiness is tested on its own, because all_of is true for an empty list. A single story
    // that isn't offered refuses the whole request, before flags, keywords or gains are touched.
    if (!stories || stories->ReadDramaDatas.empty()
        || !std::ranges::all_of(stories->ReadDramaDatas,
            [&command](const auto& story) { return story && IsOffered(command, story->DramaSceneId); }))
        return command.Refuse("a story isn't open");
    AddDramaFlags(command, request.DramaFlags);
    AddKeywords(command, request.Keywords);
    const StoryGains gains = ReadStories(command, stories, {}); // the book tells them again for nothing
    response.BondResult = MakeRef<CalcBond::Result>(gains.Bonds);
    response.ReadDramaRewards = gains.Rewards;
}

// Whoever tries the game out may read a story before its time.
void OpenEarly(Command& command, const ProtocolDebugSyncUserDataRequest& request, ProtocolDebugSyncUserDataResponse&)
{
    if (!command.Game.AllowsFaults())
        return command.Refuse("it opens in its time");
    // Scenes that the tables don't know are passed over without a refusal. So are those already
    // offered, which keeps a story that is open from being set back to Unread.
    for (const auto& scene : request.DramaScenes)
        if (scene && command.Master().Get<MstDramaSceneRecord>().Get(scene->DramaSceneId)
            && !IsOffered(command, scene->DramaSceneId))
            command.Change(&UserData::DramaScenes,
                MakeRef<DramaSceneData>(
                    DramaSceneData{.DramaSceneId = scene->DramaSceneId, .CurStatus = DramaSceneData::Status::Unread}));
}

void TakeBondReward(Command& command, const ProtocolBondRewardRequest& request, ProtocolBondRewardResponse& response)
{
    Gifts gifts;
    for (const BondReward& reward :
        GetCharaBondRewardList(command.Master(), &command.User(), request.CharaId, command.Now()))
        if (reward.IsReceivable() && !GiveReward(command, reward.Reward->Id, gifts, EnumTagType::CharacterBondReward))
            return command.Refuse("a reward can't be given");
    // Gifts are collected only for receivable rewards, so an empty list means that nothing was
    // due, and no new mark is recorded.
    if (gifts.empty())
        return command.Refuse("no reward is due");
    // The mark is the total of bond points at this moment, not the threshold of the last reward.
    // It is recorded after the loop, whose list was worked out from the earlier mark.
    command.Change(&UserData::CharaBondRewards,
        MakeRef<CharaBondRewardData>(CharaBondRewardData{.CharaId = request.CharaId,
            .GetRewardBondPoint = GetCharaTotalBondPoint(&command.User(), request.CharaId),
            .LastCheckTime = command.Now()}));
    response.GetItemList = gifts;
}

Ref<CalcBookmark::CalcResult> BookmarkOf(const Command& command, int64_t worldLayerId)
{
    return CalcBookmark::CalcBookmarkCheck(
        command.Master(), worldLayerId, CalcBookmark::CreateSetting(command.User(), command.Now()));
}

void UseBookmark(Command& command, const ProtocolUseBookmarkRequest& request, ProtocolUseBookmarkResponse&)
{
    const auto check = BookmarkOf(command, request.TargetWorldLayerId);
    // Take has to stay last: it spends the bookmark, and the tests before it keep that from
    // happening for a town that can't be opened.
    if (!check || check->UseBookmarkStatus != CalcBookmark::CalcResult::UseBookmarkStatusEnum::Usable
        || !Take(command,
            ItemModel{.ItemType = MstItemTypeEnum::Bookmark, .ItemId = check->UsableBookmarkId, .ItemCount = 1}))
        return command.Refuse("no bookmark opens that town");
    const auto layer = MakeRef<WorldLayerData>(*GetWorldLayerData(&command.User(), request.TargetWorldLayerId));
    ++layer->UseBookmarkCnt;
    command.Change(&UserData::WorldLayers, layer);
    // OpenMaps is given nothing but the command, so the raised count must be recorded before it
    // runs.
    OpenMaps(command);
}

void ChangeDestiny(Command& command, const ProtocolChangeDestinyRequest& request, ProtocolChangeDestinyResponse&)
{
    const auto check = BookmarkOf(command, request.WorldLayerId);
    // The type is made of flags, so exactly A or exactly B is asked for; both together or neither
    // is refused.
    const bool isRoute =
        request.SelectRoute == MstDestinyRouteTypeFlags::A || request.SelectRoute == MstDestinyRouteTypeFlags::B;
    if (!check || !isRoute
        || check->ChangeDestinyStatus != CalcBookmark::CalcResult::ChangeDestinyStatusEnum::Changeable)
        return command.Refuse("that answer can't be chosen");
    // The request names a town, not a destiny. Which destiny row is changed follows from the
    // town's master row.
    const auto layer = command.Master().Get<MstWorldLayerRecord>().Get(request.WorldLayerId);
    const auto destiny = MakeRef<DestinyData>(*GetDestinyData(&command.User(), layer->DestinyId));
    destiny->SelectRouteType = request.SelectRoute;
    command.Change(&UserData::Destinys, destiny);
    FollowAnswers(command);
}

} // namespace

void AddStoryCommands(GameServer& game)
{
    game.ForPlayers(ReadDrama, OpenEarly, TakeBondReward, UseBookmark, ChangeDestiny);
}

} // namespace Server
