/*
 * Chooses the one message to give after a bond step, from the state of a chapter's Varnel scenes.
 * GetBondStepMessage tries the answers in a fixed order: none when the stories are read, then that
 * one opens, then what is still lacking. The helpers above it read the user's records and the
 * master data for it, and nothing is changed on the way.
 */
#include "results/BondStepMessage.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/camp.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"

#include <algorithm>

namespace App
{

namespace
{

using Status = DramaSceneData::Status;

Status StatusOf(const UserData* user, int64_t dramaSceneId)
{
    return FieldOf(GetDramaSceneData(user, dramaSceneId), &DramaSceneData::CurStatus);
}

bool CheckCampApproval(const QueryContext& context, int64_t dungeonId)
{
    const auto dungeon = context.Master.Get<MstDungeonRecord>().Get(dungeonId);
    if (!dungeon)
        return false;
    const auto element =
        FindBy(context.Master.Get<MstQuestElementRecord>(), &MstQuestElementRecord::DungeonId, dungeonId);
    const auto quest = GetQuestData(context.User(), FieldOf(element, &MstQuestElementRecord::Id));
    // Under a temporary ban the first clear is not enough: ClearCnt 1 still gives false, 2 gives
    // true.
    return dungeon->CampControlType == MstCampControlTypeEnum::Approval
        || (dungeon->CampControlType == MstCampControlTypeEnum::TemporaryBan && quest && quest->ClearCnt > 1);
}

bool AreMet(const QueryContext& context, const MstDramaSceneRecord* scene, MstDramaSceneConditionTypeEnum type)
{
    // Conditions of another type pass, so a scene that has none of the asked type counts as met.
    return std::ranges::all_of(GetConditionRecords(scene, context.Master),
        [&](const auto& condition)
        {
            if (condition->ConditionType != type)
                return true;
            if (type == MstDramaSceneConditionTypeEnum::ReadDramaScene)
                return StatusOf(context.User(), condition->DramaSceneId) == Status::Read;
            const auto keyword = GetKeywordData(context.User(), condition->KeywordId);
            return keyword && keyword->Lv >= condition->KeywordLv;
        });
}

} // namespace

std::optional<MstMessageTypeEnum> GetBondStepMessage(
    const QueryContext& context, int64_t worldLayerId, int64_t dungeonId, bool isUnlocked, bool isQuestResult)
{
    using enum MstMessageTypeEnum;
    const int64_t chapter = GetChapterId(context.Master.Get<MstDramaChapterRecord>(), worldLayerId);
    const auto stories =
        GetSceneTypeList(context.Master.Get<MstDramaSceneRecord>(), chapter, MstDramaSceneTypeEnum::Varnel);
    const auto statusOf = [&context](const auto& story) { return StatusOf(context.User(), story->Id); };
    const auto is = [&](Status status) { return [=](const auto& story) { return statusOf(story) == status; }; };
    // all_of is true for an empty range; without the first test a chapter with no such stories
    // would give no message at all.
    if (!stories.empty() && std::ranges::all_of(stories, is(Status::Read)))
        return std::nullopt;

    const auto soon = isQuestResult ? NowRewriteDestiny : RewriteDestinyNextCamp;
    // NowRewriteDestiny needs both a quest result and an approved camp; otherwise the message
    // points to the next camp.
    const auto opens = CheckCampApproval(context, dungeonId) ? soon : RewriteDestinyNextCamp;
    if (isUnlocked || std::ranges::any_of(stories, is(Status::Unread)))
        return opens;
    bool hasWords = false, hasMeetings = false;
    for (const auto& story : stories)
    {
        // Only stories still at Invalid are weighed here, since an Unread one has already returned
        // above.
        if (statusOf(story) != Status::Invalid)
            continue;
        const bool words = AreMet(context, story, MstDramaSceneConditionTypeEnum::KeywordLv);
        const bool meetings = AreMet(context, story, MstDramaSceneConditionTypeEnum::ReadDramaScene);
        if (words && meetings)
            return opens;
        hasWords |= words;
        hasMeetings |= meetings;
    }
    // Keywords are asked for before meetings. With no story weighed both flags stay false, which
    // gives MoreNeedKeyword; soon remains for when one story has its words and another its
    // meetings.
    return !hasWords ? MoreNeedKeyword : !hasMeetings ? MoreNeedMeeting : soon;
}

} // namespace App
