/*
 * Settles one reported part of a quest at a time: it checks that the part is the next one, pays
 * for it and moves the player's progress. Take prepares the shared state, then Win or Lose does
 * the work; Win passes the part to the method for its type and afterwards decides whether the
 * whole quest is cleared. Gifts and opened scenes gather in members along the way and reach the
 * response or the camp. Many steps read what an earlier step has stored through Command::Change,
 * so their order matters.
 */
#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/camp.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/chara.hpp"
#include "records/user/item.hpp"
#include "records/user/party.hpp"
#include "server/game/Events.hpp"
#include "server/game/Maps.hpp"
#include "server/game/Missions.hpp"
#include "server/game/Runs.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/Stories.hpp"
#include "server/game/StoryTours.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

// One part of a quest that the player has finished: checked against what the server knows, then paid.
class Report
{
public:
    Report(Command& command, const ProtocolQuestResultRequest& request, ProtocolQuestResultResponse& response)
        : _command(command),
          _request(request),
          _response(response)
    {
    }

    // The only entry. It fills the quest, map, place and play state that all the other methods
    // rely on.
    void Take()
    {
        const auto playing = _command.User().PlayingQuestData;
        _quest = _command.Master().Get<MstQuestRecord>().Get(_request.QuestId);
        if (!_quest || !playing || !playing->Enable || playing->QuestId != _request.QuestId)
            return _command.Refuse("that quest isn't under way");
        // Works on a copy, which is stored only after the part has been accepted.
        _play = MakeRef<PlayingQuestData>(*playing);
        // Both can stay empty, so whoever uses them below has to ask first.
        std::tie(_map, _place) = GetMapMasterRecord(_quest, _command.Master());
        _response.ItemModels = List<Ref<ItemModel>>::Empty();
        _response.OpenPlaceIds = List<int64_t>::Empty();
        _response.BondResult = MakeRef<CalcBond::Result>();
        // Everything but a win is treated as a defeat. Lose always returns true, so only a win can
        // be refused here.
        if (!(_request.QuestResultType == ProtocolQuestResultRequest::QuestResultTypeEnum::Win ? Win() : Lose()))
            return _command.Refuse("the quest's next part is another one, or can't have ended like that");
        _play->LastElementClear = _command.Now();
        _command.Change(&UserData::PlayingQuestData, _play);
        // Handed over last, when every step has added its gifts.
        _response.ItemModels = _gifts;
    }

private:
    const MasterdataAccessor& Master() const { return _command.Master(); }
    const UserData& User() const { return _command.User(); }
    int64_t LayerId() const { return _map ? _map->WorldLayerId : 0; }
    // Guests aren't filled in here; fights and dungeons each add their own.
    Battleground Where(int64_t dungeonId = 0) const
    {
        return {.PartyNo = int32_t(_play->PartyNo),
            .QuestId = _quest->Id,
            .DungeonId = dungeonId,
            .WorldLayerId = LayerId()};
    }

    // Nothing is paid and the price returns, but continues have cost what they cost.
    bool Lose()
    {
        ReturnPrice(_command);
        if (_request.DungeonResult)
            TakeContinues(_command, _request.DungeonResult->ExploringData);
        // The run goes only after the price and the continues have been settled.
        _command.Account->Run = nullptr;
        _play->Enable = false;
        // The last part won led to an ending that still lacks its answer, so progress goes back to
        // 0 and the next try starts from the first part.
        if (LacksAnswer(_play->ElementSubId))
            KeepProgress(0); // the town asks again
        return true;
    }

    bool LacksAnswer(int64_t elementSubId) const // nobody could read the town's Question on the way
    {
        // True only if an ending follows this part and the last run left no answer to it.
        return LeadsToEnding(_quest, elementSubId, Master()) && GetAnswer() == MstDestinyRouteTypeFlags::Invalid;
    }
    MstDestinyRouteTypeFlags GetAnswer() const // of the last run
    {
        const auto layer = Master().Get<MstWorldLayerRecord>().Get(LayerId());
        return FieldOf(GetTemporaryDestinyData(&User(), FieldOf(layer, &MstWorldLayerRecord::DestinyId)),
            &TemporaryDestinyData::SelectRouteType);
    }

    bool IsPassedOver(const MstQuestElementRecord& element) const // nobody reports a story that isn't known
    {
        // Without this, Win would wait for the report of such a part and the quest could never go
        // on.
        return element.ElementType == MstQuestElementTypeEnum::Drama
            && !Master().Get<MstDramaSceneRecord>().Get(element.DramaSceneId);
    }

    bool Win()
    {
        auto elements = GetQuestElements(_quest, Master());
        std::erase_if(elements, [this](const auto& element) { return IsPassedOver(*element); });
        // The parts are expected in rising order. With parts 1, 2 and 3 and part 1 done, part 2 is
        // next; a report of 3, or of 1 once more, is refused.
        const auto next = std::ranges::find_if(
            elements, [this](const auto& element) { return element->ElementSubId > _play->ElementSubId; });
        if (next == elements.end() || (*next)->ElementSubId != _request.QuestElementSubId)
            return false;
        Learn(); // words open stories,
        if (!WinElement(**next))
            return false;
        Learn(); // and stories that have just opened bring words
        CountMissions(_command, _request.QuestMissionCounter);

        const bool isLast = next + 1 == elements.end();
        const auto has = [&elements](MstQuestElementTypeEnum type)
        { return std::ranges::any_of(elements, [type](const auto& one) { return one->ElementType == type; }); };
        const MstQuestElementTypeEnum type = (*next)->ElementType;
        const auto isPlayed = [](const auto& one)
        {
            return one->ElementType == MstQuestElementTypeEnum::Dungeon
                || one->ElementType == MstQuestElementTypeEnum::Battle;
        };
        // Paid once, at the last part that is played: with a dungeon, a battle and a story, that
        // is the battle.
        if (isPlayed(*next) && std::none_of(next + 1, elements.end(), isPlayed)) // stories are only told
            GiveTourPoints(_command, _quest->UseStamina, _gifts);
        // A story after the dungeon is only told; an ending decides.
        const bool isCleared = has(MstQuestElementTypeEnum::Ending) ? type == MstQuestElementTypeEnum::Ending
            : has(MstQuestElementTypeEnum::Dungeon)                 ? type == MstQuestElementTypeEnum::Dungeon
                                                                    : isLast;
        // Settled when a dungeon is won or the quest is cleared, whichever comes first. Breath is
        // set to 0 as it is paid, so a later part of the same run can't pay it again.
        if (const auto run = _command.Account->Run; run && (isCleared || type == MstQuestElementTypeEnum::Dungeon))
        {
            run->TicketQuestId = 0; // it was used
            if (run->Breath)
                AddPlayerExp(_command, _response.UserExp = std::exchange(run->Breath, 0));
        }
        // A quest with a dungeon and an ending comes here twice. GiveFirstRewards notes the time
        // of its first payment and returns at once the second time.
        if (isCleared || (type == MstQuestElementTypeEnum::Dungeon && !LacksAnswer(_request.QuestElementSubId)))
            GiveFirstRewards(has(MstQuestElementTypeEnum::Battle));
        if (isCleared)
            Clear();
        _play->ElementSubId = _request.QuestElementSubId;
        // A cleared quest starts over next time, even if a story is still to be told. With a
        // dungeon as part 2 and an ending as part 3, winning the dungeon keeps 2, so that the next
        // visit goes on at the ending.
        KeepProgress(isCleared || isLast ? 0 : _play->ElementSubId);
        // The quest stays under way until its last part, also when it has been cleared before
        // that.
        _play->Enable = !isLast;
        if (isLast)
            _command.Account->Run = nullptr;
        return true;
    }

    void Learn()
    {
        AddDramaFlags(_command, _request.DramaFlags);
        AddKeywords(_command, _request.Keywords);
    }

    bool WinElement(const MstQuestElementRecord& element)
    {
        // A part passes only with the result that belongs to its type. Treasure needs nothing but
        // the presence of its result; types not named here are refused.
        switch (element.ElementType)
        {
        case MstQuestElementTypeEnum::Drama:
            return _request.DramaResult && Read(_request.DramaResult->DramaResultUnitData);
        case MstQuestElementTypeEnum::Dungeon: return _request.DungeonResult && WinDungeon(*_request.DungeonResult);
        case MstQuestElementTypeEnum::Battle:
            return _request.BattleResult && WinBattle(element, *_request.BattleResult);
        case MstQuestElementTypeEnum::Treasure: return bool(_request.RewardResult);
        case MstQuestElementTypeEnum::Ending: return _request.EndingResult && End(*_request.EndingResult);
        default: return false;
        }
    }

    bool Read(const DramaResultUnit* stories)
    {
        // Replaces the bond result and the opened scenes instead of adding to them, so anything
        // that adds to either has to come after this call.
        const StoryGains gains = ReadStories(_command, stories, GetStories(), LayerId(), _quest->QuestDifficultyType);
        *_response.BondResult = gains.Bonds;
        std::ranges::copy(gains.Rewards, std::back_inserter(_gifts));
        _openedSceneIds = gains.OpenedSceneIds;
        return true;
    }

    // Marks out for ReadStories which scenes belong to this quest: those of its parts, of the
    // possible endings, of the dungeon's map and of its random draw.
    std::set<int64_t> GetStories() const // that are told whenever this quest is played
    {
        std::set<int64_t> stories;
        const auto question = GetDestinyId(Master().Get<MstWorldLayerRecord>().Get(LayerId()), Master());
        for (const auto& element : GetQuestElements(_quest, Master()))
        {
            stories.insert(element->DramaSceneId);
            // The part names only one scene, but the ending told depends on the answer, so the
            // scenes of all answers are taken in.
            if (question && element->ElementType == MstQuestElementTypeEnum::Ending)
                for (const auto& ending : Master().Get<MstDestinyRouteRecord>().Each(question->RouteId))
                    stories.insert(ending.EndingDramaSceneId);
            const auto dungeon = Master().Get<MstDungeonRecord>().Get(element->DungeonId);
            if (!dungeon)
                continue;
            const auto onMap = _command.Game.GetStoriesOn(dungeon->ScenePath);
            stories.insert(onMap.begin(), onMap.end());
            for (const auto& drawn :
                Master().Get<MstDungeonRandomDramaLotteryRecord>().Each(dungeon->RandomDramaLotteryId))
                stories.insert(drawn.DramaSceneId);
        }
        return stories;
    }

    bool WinBattle(const MstQuestElementRecord& element, const ElementBattleResult& result)
    {
        // The gold of all battles becomes one gift: drops of 100 and 150 give a single 250.
        // Experience is paid battle by battle.
        ItemModel gold = MakeGold(0);
        Battleground where = Where();
        where.GuestStyleId = GetStyleOf(FieldOf(Master().Get<MstQuestBattleSetKeyRecord>().Get(element.BattleSetKeyId),
            &MstQuestBattleSetKeyRecord::NpcPartyEditId));
        for (const MstQuestBattleSetRecord& row : Master().Get<MstQuestBattleSetRecord>().Each(element.BattleSetKeyId))
            if (const auto battle = Master().Get<MstQuestBattleRecord>().Get(row.BattleId))
            {
                gold.ItemCount += battle->DropGold;
                PayExp(_command, where, battle->DropExp);
            }
        GiveFound(_command, &gold, _gifts);
        CountMissions(_command, MstMissionActionTypeEnum::WinBattle, 1);
        RaiseBattleBond(_command, result.BattleBondUpCharaIds, _quest->Id, LayerId(), *_response.BondResult);
        return true;
    }

    // ---- dungeons

    bool WinDungeon(const ElementDungeonResult& result)
    {
        const auto run = _command.Account->Run;
        // The dungeon is the one that the server noted for the run, not one named in the report.
        const int64_t dungeonId = run ? run->DungeonId : 0;
        const DungeonExploringData* told = result.ExploringData;
        Battleground where = Where(dungeonId);
        where.GuestStyleIds = GetGuests(FieldOf(told, &DungeonExploringData::DramaResultUnitData));
        // The report must be accepted here before its exploring data is read further down.
        if (!PayRun(_command, result, where, _gifts))
            return false;
        // Comes before the bonds of battle and the newly opened stories, which are added to what
        // it sets.
        Read(told->DramaResultUnitData);
        RaiseBattleBond(_command, told->BattleBondUpCharaIds, _quest->Id, LayerId(), *_response.BondResult);
        std::ranges::copy(OpenStories(_command, LayerId(), _quest->QuestDifficultyType,
                              FieldOf(told->DramaResultUnitData, &DramaResultUnit::DramaEventSets)),
            std::back_inserter(_openedSceneIds));
        // Stores or clears the answer that LacksAnswer looks at a few lines below.
        Choose(told->SelectDestinyRouteType, told->DramaResultUnitData);
        // The guest at the camp must be one who could have come along; any other becomes 0, which
        // is nobody. The camp also copies the opened scenes, so they have to be complete by now.
        Rest(where.GuestStyleIds.contains(result.CampNpcStyleId) ? result.CampNpcStyleId : 0);
        // The part still counts as won, but stars and clear missions wait for a run that brings an
        // answer.
        if (LacksAnswer(_request.QuestElementSubId))
            return true; // the crew keeps what it has found, but whoever guards the way out is still there
        if (result.DungeonData)
            TakeStars(dungeonId, result.DungeonData->StarMissionResult);
        CountMissions(_command, MstMissionActionTypeEnum::ClearDungeon, 1);
        CountMissions(_command, MstMissionActionTypeEnum::ClearDugeonId, 1, dungeonId);
        return true;
    }

    void TakeStars(int64_t dungeonId, int32_t stars)
    {
        // A copy of the dungeon's record, which has to exist by the time stars are counted.
        const auto dungeon = MakeRef<DungeonData>(*GetDungeonData(&User(), dungeonId));
        const int32_t before = dungeon->StarMissionResult;
        // Stars never get fewer, and a report can't exceed AllStars.
        dungeon->StarMissionResult = std::max(before, std::min(stars, AllStars));
        _command.Change(&UserData::Dungeons, dungeon);
        const auto row = Master().Get<MstDungeonRecord>().Get(dungeonId);
        // Pays only for the stars that are new: from 1 to 2, just the second, tagged one step
        // after StarMission1. The same result again pays nothing.
        for (int32_t star = before + 1; star <= dungeon->StarMissionResult; ++star)
            for (const auto& reward : GetStarMissionRewards(row, Master(), MstDungeonStarEnum(star)))
                GiveReward(_command, reward->Id, _gifts, EnumTagType(int32_t(EnumTagType::StarMission1) + star - 1));
        // Counted only on the run that completes the stars, not on later ones.
        if (dungeon->StarMissionResult == AllStars && before < AllStars)
            CountMissions(_command, MstMissionActionTypeEnum::ThreeStarsClear, 1);
    }

    // Only where the town's Question was asked on the way. A run that should have asked and didn't leaves none: the
    // ending waits for an answer of its own.
    void Choose(MstDestinyRouteTypeFlags route, const DramaResultUnit* stories)
    {
        const auto layer = Master().Get<MstWorldLayerRecord>().Get(LayerId());
        const auto question = GetDestinyId(layer, Master());
        // Finds nothing if the town has no question or the reported route isn't one of its
        // answers; then no story can count as having asked.
        const auto answer = Master().Get<MstDestinyRouteRecord>().Find(
            [&](const auto& row) { return question && row.Id == question->RouteId && row.RouteType == route; });
        // The answer is believed only if a story read on this run can set the flag that belongs to
        // it.
        const auto asks = [&](const ReadDramaData& story)
        { return answer && _command.Game.Stories().HasFlag(story.DramaSceneId, answer->RouteSaveDramaFlagId); };
        const bool wasAsked = stories && FindFirst(stories->ReadDramaDatas, asks);
        // An answer from an earlier run mustn't decide this ending. If the last run said A and
        // this one wasn't asked, Invalid takes its place.
        const bool isForgotten = GetAnswer() != MstDestinyRouteTypeFlags::Invalid
            && LeadsToEnding(_quest, _request.QuestElementSubId, Master());
        if (wasAsked || isForgotten)
            _command.Change(&UserData::TemporaryDestinys,
                MakeRef<TemporaryDestinyData>(TemporaryDestinyData{.DestinyId = question->Id,
                    .SelectRouteType = wasAsked ? route : MstDestinyRouteTypeFlags::Invalid}));
    }

    int64_t GetStyleOf(int64_t partyEditId) const
    {
        return partyEditId > 0
            ? FieldOf(Master().Get<MstPartyEditRecord>().Get(partyEditId), &MstPartyEditRecord::StyleId)
            : 0;
    }
    // A guest is brought by the dungeon, or by one of the town's stories on the way.
    std::set<int64_t> GetGuests(const DramaResultUnit* stories) const
    {
        // Holds 0 if the dungeon brings nobody.
        std::set<int64_t> styleIds{
            GetStyleOf(FieldOf(GetDungeonRecord(_quest, Master()), &MstDungeonRecord::NpcPartyEditId))};
        for (const auto& story : stories ? stories->ReadDramaDatas : List<Ref<ReadDramaData>>())
            if (const auto scene =
                    Master().Get<MstDramaSceneRecord>().Get(FieldOf(story, &ReadDramaData::DramaSceneId));
                GetWorldLayerId(scene, Master()) == LayerId())
                for (const auto& edit : GetPartyEditRecords(scene, Master()))
                    if (edit->EditType == MstPartyEditTypeEnum::Join)
                        styleIds.insert(GetStyleOf(edit->EditId));
        return styleIds;
    }

    void Rest(int64_t guestStyleId)
    {
        const auto dungeon = GetDungeonRecord(_quest, Master());
        // Stored after each accepted dungeon, even one without a camp: then it names no dungeon
        // and no crew and takes the place of the camp before.
        const auto camp = MakeRef<CampData>(CampData{.QuestId = _quest->Id, .WorldLayerId = LayerId()});
        camp->Charas = List<Ref<CampCharaData>>::Empty();
        camp->UnlockDramaSceneIds = _openedSceneIds;
        if (dungeon && dungeon->CampId > 0)
        {
            // A temporary ban holds until the quest has been cleared once. This runs before Clear,
            // so the first victory still finds the camp banned, and a later one gets Approval.
            const bool isBanned = dungeon->CampControlType == MstCampControlTypeEnum::TemporaryBan;
            const auto played = GetQuestData(&User(), _quest->Id);
            camp->State = isBanned && played && played->ClearCnt > 0 ? MstCampControlTypeEnum::Approval
                                                                     : dungeon->CampControlType;
            camp->DungeonId = dungeon->Id;
            // A place with style 0 is empty and gets no seat at the camp.
            for (const auto& unit : User().PartyCharas)
                if (unit->PartyNo == _play->PartyNo && unit->StyleId > 0)
                    camp->Charas.push_back(
                        MakeRef<CampCharaData>(CampCharaData{.Position = unit->PositionIdx, .StyleId = unit->StyleId}));
            if (guestStyleId > 0)
                camp->Charas.push_back(MakeRef<CampCharaData>(
                    CampCharaData{.Position = MstPartyUnitPositionEnum::Extra, .StyleId = guestStyleId}));
            FillPot(*camp);
        }
        _command.Change(&UserData::Camp, camp);
    }

    void FillPot(CampData& camp) // with what the crew has found on its way
    {
        // Needs both a food of this town and a dish made from it; otherwise the camp stays without
        // cooking and nothing is given.
        const auto food = FindBy(Master().Get<MstFoodRecord>(), &MstFoodRecord::WorldLayerId, camp.WorldLayerId);
        const auto dish =
            food ? FindBy(Master().Get<MstCampCookingRecord>(), &MstCampCookingRecord::FoodId, food->Id) : nullptr;
        if (!dish)
            return;
        camp.CookingId = dish->Id;
        // The ingredient is also a gift of its own, shown as something picked up in the dungeon.
        const ItemModel found{.ItemType = MstItemTypeEnum::Food,
            .ItemId = food->Id,
            .ItemCount = 1,
            .Tag = EnumTagType::AddDungeonPickedItem};
        GiveFound(_command, &found, _gifts);
    }

    // ---- the end

    bool End(const ElementEndingResult& ending)
    {
        const auto layer = Master().Get<MstWorldLayerRecord>().Get(LayerId());
        // Who has seen both answers says which one counts; before that it is the one just given.
        const auto given = layer ? GetTemporaryDestinyData(&User(), layer->DestinyId) : nullptr;
        const MstDestinyRouteTypeFlags route = ending.AuthenticRouteType != MstDestinyRouteTypeFlags::Invalid
            ? ending.AuthenticRouteType
            : FieldOf(given, &TemporaryDestinyData::SelectRouteType);
        const auto held = layer ? GetDestinyData(&User(), layer->DestinyId) : nullptr;
        // The answers are bits: A from an earlier time and B from this run make both seen, and
        // then either may count. With only A seen, a claim of B is refused below.
        const int32_t seen = int32_t(FieldOf(held, &DestinyData::AchievedRouteType))
            | int32_t(FieldOf(given, &TemporaryDestinyData::SelectRouteType));
        // Exactly one answer must count; neither none nor both at once is accepted.
        if ((route != MstDestinyRouteTypeFlags::A && route != MstDestinyRouteTypeFlags::B) || !(seen & int32_t(route)))
            return false;
        const auto destiny = MakeRef<DestinyData>(held ? *held : DestinyData{.DestinyId = layer->DestinyId});
        destiny->AchievedRouteType = MstDestinyRouteTypeFlags(seen);
        destiny->SelectRouteType = route;
        // Set by the first ending and never changed by later ones.
        if (destiny->FirstSelectRouteType == MstDestinyRouteTypeFlags::Invalid)
            destiny->FirstSelectRouteType = route;
        _command.Change(&UserData::Destinys, destiny);
        // Comes after the change above, so that the new answer is already stored.
        FollowAnswers(_command);
        // The door that opens is the one from this run. If the run said B but A is the answer that
        // counts, those behind B are welcomed while SelectRouteType says A.
        const auto lived = FieldOf(given, &TemporaryDestinyData::SelectRouteType);
        Welcome(lived != MstDestinyRouteTypeFlags::Invalid ? lived : route);
        return Read(ending.DramaResultUnitData);
    }

    // Who has waited behind that door comes along for good. The client has shown it by now.
    void Welcome(MstDestinyRouteTypeFlags route)
    {
        const auto isWaiting = [&](const MstPlayerStyleRecord& style)
        { return style.AddNpcWorldLayer == LayerId() && style.DestinyRouteType == route; };
        // Kept apart from _gifts, so these coats don't appear in the response.
        Gifts shown;
        for (const auto& style : Master().Get<MstPlayerStyleRecord>().FindAll(isWaiting))
        {
            // Asked before the coat is given, which changes what the player holds. Somebody
            // already known gets the coat and nothing else.
            const bool isKnown = HasJoined(User(), Master(), style->CharaId);
            const ItemModel coat{.ItemType = MstItemTypeEnum::Style, .ItemId = style->Id, .ItemCount = 1};
            GiveFound(_command, &coat, shown);
            if (!isKnown)
                TakeAlong(*style);
        }
    }

    // Whoever is new knows as much as the least of the crew, brings what they held as a guest, and takes a free place,
    // also in reserve, if they can go along now.
    void TakeAlong(const MstPlayerStyleRecord& style)
    {
        // Only the party that plays this quest, without its empty places.
        List<Ref<PartyCharaData>> crew;
        std::ranges::copy_if(User().PartyCharas, std::back_inserter(crew),
            [this](const auto& unit) { return unit->PartyNo == _play->PartyNo && unit->StyleId > 0; });
        // 0 means that nobody has been looked at yet. A crew at levels 12, 9 and 15 gives 9; an
        // empty crew leaves 0, which raises nobody.
        int32_t level = 0;
        for (const auto& unit : crew)
            if (const auto member = GetCharaData(&User(), unit->CharaId); member && (!level || member->Lv < level))
                level = member->Lv;
        // Levels only rise: at level 1 a newcomer is lifted to 9, at 20 they stay as they are.
        if (const auto held = GetCharaData(&User(), style.CharaId); held && held->Lv < level)
        {
            const auto chara = MakeRef<CharaData>(*held);
            chara->Lv = level;
            // Has to match the new level, so it is worked out anew for the level after it.
            chara->NextExp = CalcCharaLv::GetNeedExp(Master(), style.CharaId, level + 1);
            _command.Change(&UserData::Charas, chara);
        }

        // Also kept out of _gifts; the weapon's unique index is needed below to put it into the
        // newcomer's hands.
        Gifts brought;
        if (const auto guest = FindBy(Master().Get<MstPartyEditRecord>(), &MstPartyEditRecord::StyleId, style.Id))
        {
            const ItemModel weapon{.ItemType = MstItemTypeEnum::Weapon, .ItemId = guest->WeaponId, .ItemCount = 1};
            GiveFound(_command, &weapon, brought);
        }
        // Coat, level and weapon are theirs by now; only the place in the party is withheld.
        if (FieldOf(GetCharaData(&User(), style.CharaId), &CharaData::CurCharaStatus)
            == CharaData::CharaStatus::Suspend)
            return; // the other answer counts: a crew with them couldn't set out
        using enum MstPartyUnitPositionEnum;
        // Places in front come before the reserve, and the first free one ends the search: with
        // Main1 to Main3 taken it is Main4. A full crew stays as it is, and an empty one takes
        // nobody.
        for (const auto place : {Main1, Main2, Main3, Main4, Sub1, Sub2})
            if (!crew.empty() && !FindFirst(crew, [place](const auto& unit) { return unit.PositionIdx == place; }))
                return _command.Change(&UserData::PartyCharas,
                    MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = int32_t(_play->PartyNo),
                        .PositionIdx = place,
                        .CharaId = style.CharaId,
                        .StyleId = style.Id,
                        .WeaponUniqueIdx = brought.empty() ? 0 : UniqueIdxOf(*brought.front())}));
    }

    // Before an ending they come with the dungeon, whose result shows them. No result shows those of a fight in a town:
    // they wait in the present box.
    void GiveFirstRewards(bool isFight)
    {
        const auto played = CopyProgress();
        // Either a clear or an earlier payment ends this. A default Time means that the first
        // rewards haven't been paid yet.
        if (played->ClearCnt > 0 || played->FirstClearDateTime > Time())
            return;
        played->FirstClearDateTime = _command.Now();
        _command.Change(&UserData::Quests, played);
        // Only a quest with a battle and a place on the map sends its rewards to the present box;
        // all others add them to this result.
        for (const MstQuestRewardSetRecord& row : Master().Get<MstQuestRewardSetRecord>().Each(_quest->RewardSetId))
            if (const auto reward = Master().Get<MstQuestRewardRecord>().Get(row.RewardId); reward && isFight && _place)
                SendReward(_command, reward->RewardId, FirstTimeWon.In(_command.Game.Language()));
            else if (reward)
                GiveReward(_command, reward->RewardId, _gifts, EnumTagType::QuestClear);
    }

    void Clear()
    {
        // Copied from what is stored now, so the time that GiveFirstRewards may just have set is
        // kept.
        const auto played = CopyProgress();
        // The count is compared before it rises: from 0 to 1 is the first clear, and only that one
        // lights a star.
        const bool isFirst = played->ClearCnt++ == 0;
        ++played->ClearCntPerDay;
        played->LastElementClear = _command.Now();
        _command.Change(&UserData::Quests, played);
        if (isFirst && _quest->QuestType == MstQuestTypeEnum::RarityBreak)
            LightStar();
        if (IsWorldMapQuest(_quest, Master()))
            CountMissions(_command, MstMissionActionTypeEnum::WorldQuestClear, 1);
        // Quests without a map or a place have no way to open.
        if (_map && _place)
            GoOn();
    }

    // The coat has lived through its memory; what was sewn on bit by bit is part of the star now.
    void LightStar()
    {
        const auto held = GetStyleData(&User(), GetQuestTargetStyle(_quest, Master()).first);
        if (!held)
            return;
        const auto style = MakeRef<PlayerStyleData>(*held);
        // A coat with 2 full steps and some parts of the next comes out with 3 and no parts.
        ++style->RarityBreakCnt;
        style->PartRarityBreakCnt = 0;
        _command.Change(&UserData::PlayerStyles, style);
        CountMissions(_command, MstMissionActionTypeEnum::RarityBreak, 1);
    }

    // Gives a copy for the caller to change and store, or a fresh record with only the quest's id
    // if it was never played.
    Ref<QuestData> CopyProgress() const
    {
        const auto held = GetQuestData(&User(), _quest->Id);
        return MakeRef<QuestData>(held ? *held : QuestData{.QuestId = _quest->Id});
    }

    // Who leaves the quest now goes on behind this part the next time.
    void KeepProgress(int64_t elementSubId)
    {
        const auto played = CopyProgress();
        // Stored only if the part really differs, so keeping 2 where 2 already stood changes
        // nothing.
        if (std::exchange(played->ElementSubId, elementSubId) != elementSubId)
            _command.Change(&UserData::Quests, played);
    }

    // The way from the quest's place is open now: behind the exit that was taken, or all of it.
    void GoOn()
    {
        const MstQuestDifficultyEnum difficulty = _quest->QuestDifficultyType;
        // Without a ToPlaceId, every way from here opens; with one, only the way that leads there.
        // Places already open at this difficulty are skipped, so the response lists only new ones.
        for (const MstMapRouteRecord& way : Master().Get<MstMapRouteRecord>().Each(_place->RouteId))
            if ((!_request.ToPlaceId || way.ToPlaceId == _request.ToPlaceId)
                && !GetMapPlaceData(&User(), _map->Id, way.ToPlaceId, difficulty))
            {
                OpenPlace(_command, _map->Id, difficulty, way.ToPlaceId);
                _response.OpenPlaceIds.push_back(way.ToPlaceId);
            }
        // Only the goal completes the map; other places end with the ways they open.
        if (_place->PlaceType != MstMapPlaceTypeEnum::Goal)
            return;
        _command.Change(
            &UserData::Maps, MakeRef<MapData>(MapData{.MapId = _map->Id, .Difficulty = difficulty, .Clear = true}));
        LetPeopleGrow(_command);
        EnterTown(_command, LayerId()); // older players came here without
    }

    // The three references belong to the caller, so a Report mustn't outlive the request it was
    // made for.
    Command& _command;
    const ProtocolQuestResultRequest& _request;
    ProtocolQuestResultResponse& _response;
    Ref<const MstQuestRecord> _quest;
    Ref<const MstMapRecord> _map; // none for quests of the coast, as is the place
    Ref<const MstMapPlaceRecord> _place;
    // A copy of the stored play state, moved on by Win or Lose and written back by Take.
    Ref<PlayingQuestData> _play;
    // Everything that the response will show as received, in the order in which it was given.
    Gifts _gifts;
    // Set by Read, extended after a dungeon and copied into the camp by Rest.
    List<int64_t> _openedSceneIds = List<int64_t>::Empty();
};

void QuestResult(Command& command, const ProtocolQuestResultRequest& request, ProtocolQuestResultResponse& response)
{
    // A new Report for each request, so no gifts or scenes carry over from the one before.
    Report(command, request, response).Take();
}

} // namespace

void AddQuestCommands(GameServer& game) { game.ForPlayers(QuestResult); }

} // namespace Server
