/*
 * Ends a player's evening at the camp in one of two ways: Read takes the stories that were told,
 * Cook the meal that was shared. Each first checks the request against the camp and refuses what
 * doesn't fit. Then it works out how much closer the charas have come, puts that into the response
 * and closes the camp through EndCamp. The camp's layer and its quest's difficulty decide where
 * the gains count and which stories are meant.
 */
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/drama/CalcCampDrama.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/camp.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/protocol/story.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "server/game/Items.hpp"
#include "server/game/Missions.hpp"
#include "server/game/Stories.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

constexpr size_t Cooks = 2; // of a meal, who also eat it

// A null entry counts as closed. Read relies on that when it later uses each story without a
// check.
bool IsOpen(const Command& command, const ReadDramaData* story)
{
    return story && IsUnlock(GetDramaSceneData(&command.User(), story->DramaSceneId));
}

// Uses the camp without a check, so call it only after IsValidCamp.
MstQuestDifficultyEnum GetDifficulty(const Command& command)
{
    return FieldOf(
        command.Master().Get<MstQuestRecord>().Get(command.User().Camp->QuestId), &MstQuestRecord::QuestDifficultyType);
}

// An evening holds one story or one meal. Whoever only rests can come back to the fire.
void EndCamp(Command& command)
{
    // The state is set in a copy, which Change then puts in the old camp's place.
    const auto camp = MakeRef<CampData>(*command.User().Camp);
    camp->State = MstCampControlTypeEnum::Invalid;
    command.Change(&UserData::Camp, camp);
}

// Whoever has come closer by telling something has learned from it, too.
void TeachWhoeverTold(Command& command, StoryGains& gains)
{
    // For each real point of bond: 3 points give 60, and a chara who gained none is skipped below.
    constexpr int64_t ExpOfAKnot = 20;
    Gifts lessons;
    for (const int64_t charaId : CalcBond::GetCharaIds(gains.Bonds))
    {
        ItemModel exp{.ItemType = MstItemTypeEnum::Exp, .ItemId = int64_t(MstItemExpTargetEnum::Chara)};
        exp.ItemCount = ExpOfAKnot * CalcBond::GetRealAddPoint(CalcBond::GetResultUnit(gains.Bonds, charaId));
        // The item names only the kind of experience; this parameter says which chara gets it.
        SetCommon(exp, EnumSubParamType::TargetCharaId, charaId);
        if (exp.ItemCount > 0)
            Give(command, exp, &lessons);
    }
    // The lessons join the stories' own rewards, so that the device is told of both.
    std::ranges::copy(lessons, std::back_inserter(gains.Rewards));
}

void Read(Command& command, const ProtocolCampResultRequest& request, ProtocolCampResultResponse& response)
{
    const DramaResultUnit* stories = request.DramaResultUnitData;
    // Everything is checked before the first change, and a single closed story refuses the whole
    // request. The null test must stay ahead of the tests that look into the stories.
    if (!IsValidCamp(&command.User()) || !stories || stories->ReadDramaDatas.empty()
        || !std::ranges::all_of(stories->ReadDramaDatas, [&](const auto& story) { return IsOpen(command, story); }))
        return command.Refuse("there is no camp, or a story isn't open");
    AddDramaFlags(command, request.DramaFlags);
    AddKeywords(command, request.Keywords);
    // A set, so a scene that was sent twice is told once: 5, 5, 8 gives 5 and 8.
    std::set<int64_t> told;
    for (const auto& story : stories->ReadDramaDatas)
        told.insert(story->DramaSceneId);
    StoryGains gains = ReadStories(command, stories, told, command.User().Camp->WorldLayerId, GetDifficulty(command));
    // Has to run before the rewards are copied into the response, or the lessons would be missing
    // there.
    TeachWhoeverTold(command, gains);
    response.BondResult = MakeRef<CalcBond::Result>(gains.Bonds);
    response.RewardItems = gains.Rewards;
    EndCamp(command);
}

// Works out who sits there from the camp and the player's drama scenes, not from what the device
// says. Positions hold styles, so two styles of one chara count as one person.
std::set<int64_t> GetPeopleByTheFire(const Command& command)
{
    const MasterdataAccessor& master = command.Master();
    const CampData& camp = *command.User().Camp;
    std::set<int64_t> charaIds;
    for (const auto& [position, styleId] : CalcCampDrama::Calc(master,
             {.WorldLayerId = camp.WorldLayerId, .CampCharas = camp.Charas, .DramaScenes = command.User().DramaScenes})
             .PosToStyleIds)
        charaIds.insert(FieldOf(master.Get<MstPlayerStyleRecord>().Get(styleId), &MstPlayerStyleRecord::CharaId));
    return charaIds;
}

// A meal brings those who share it closer, each as far as they like it.
void Cook(
    Command& command, const ProtocolCampCookingResultRequest& request, ProtocolCampCookingResultResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto dish = master.Get<MstCampCookingRecord>().Get(request.ReadCookingId);
    // The set drops duplicates: the same chara chosen twice leaves one, which isn't Cooks, and the
    // meal is refused. It is also sorted, as std::ranges::includes needs both sides to be.
    const std::set<int64_t> charaIds(request.ChoiceCharaIds.begin(), request.ChoiceCharaIds.end());
    // Take must stay last, as it uses up the food: when an earlier test fails, it isn't called and
    // nothing is lost. The dish is tested for null before its fields are read.
    if (!dish || !IsValidCamp(&command.User()) || command.User().Camp->CookingId != dish->Id || charaIds.size() != Cooks
        || !std::ranges::includes(GetPeopleByTheFire(command), charaIds)
        || !Take(command, ItemModel{.ItemType = MstItemTypeEnum::Food, .ItemId = dish->FoodId, .ItemCount = 1}))
        return command.Refuse("not that dish, or not for them");

    const int64_t layerId = command.User().Camp->WorldLayerId;
    response.BondResult = MakeRef<CalcBond::Result>();
    // The rows for one dish share its EpisodeTypeId as their Id, one for each guest, so the whole
    // table is searched for those who are eating. Whoever has no taste there, or one worth no
    // points, gains nothing.
    for (const MstCampCookingCharaInfoRecord& guest : master.Get<MstCampCookingCharaInfoRecord>())
    {
        const auto taste = guest.Id == dish->EpisodeTypeId && charaIds.contains(guest.CharaId)
            ? master.Get<MstCampCookingTasteRecord>().Get(guest.TasteId)
            : nullptr;
        if (!taste || !taste->AddBondPoint)
            continue;
        // Starts from the guest's present bond on this layer. The result is stored at once and
        // also added to the response.
        const auto gain = CalcBond::AddWorldLayerBond(
            master, CreateWorldLayerBondData(*command.Account->UserData, guest.CharaId, layerId), taste->AddBondPoint);
        command.Change(&UserData::WorldLayerBonds, gain->WorldLayerBondData);
        CalcBond::Add(*response.BondResult, gain);
    }
    // Counted once for the whole meal, after the loop: real gains of 3 and 5 count as 8.
    CountMissions(command, MstMissionActionTypeEnum::Bond, CalcBond::GetTotalRealAddPoint(*response.BondResult));
    OpenStories(command, layerId, GetDifficulty(command));
    EndCamp(command);
}

} // namespace

// Both use the player's data from the start, so they are registered for players and not for
// anybody.
void AddCampCommands(GameServer& game) { game.ForPlayers(Read, Cook); }

} // namespace Server
