#pragma once
#include "core/App.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "hub/sns/SnsQuestData.hpp"
#include "records/master/destiny.hpp"
#include "records/master/escape_names.hpp"
#include "records/master/event_names.hpp"
#include "records/master/season_challenge_names.hpp"
#include "records/master/web.hpp"
#include "records/user/item_model_names.hpp"

#include <string>
#include <vector>

// What players tell others of a moment. The design data have the words for each kind of moment; names and numbers come
// in here. Where something is missing that the words need, they are left out, and the picture goes alone.
namespace App
{

struct PartyEditQuestInfo;

namespace SnsContents
{

struct Data
{
    MstSnsMessageEnum MessageType{};
    std::string Message;
    std::string FriendCode; // only if the player wants others to see it
    std::vector<std::string> HashTags; // without "#"
    std::string FilePath; // of a film; without it the last picture of the screen goes along

    std::string GetBody() const;
};

// ---- the crew on its way

Data GetDungeonExploring(int64_t worldLayerId, int64_t questId, const ClientPartyData& party, int64_t remainBattleNum);
Data GetEscapeDungeonExploring(
    int64_t escapeId, int64_t dungeonId, const ClientPartyData& party, int64_t remainBattleNum);
Data GetEscapeNewRecord(
    int64_t escapeId, int64_t dungeonId, MstEscapeClearRankTypeEnum clearRank, bool isNewRecord); // or none
Data GetRescueDungeonExploring(
    int64_t rescueId, int64_t layerId, int64_t floorIdx, const ClientPartyData& party, int64_t remainBattleNum);
Data GetRescueSuccess(int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t rescueItemId);
Data GetRescuerArrived(
    int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t rescuerStyleId, const std::string& rescuerName);
Data GetRescueRequesting(int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t styleId); // who is seen there
Data GetDungeonClear(int64_t worldLayerId, int64_t questId, const List<int64_t>& charaIds,
    const List<int64_t>& bonusCharaIds, bool completeClear);
Data GetDungeonUseSkipTicket(
    int64_t worldLayerId, int64_t questId, const List<int64_t>& bonusCharaIds, int64_t useTicketNum);
Data GetDungeonResultRareWeapon(int64_t worldLayerId, int64_t questId, int64_t weaponId);
Data GetCampCooking(int64_t firstCharaId, int64_t secondCharaId, int64_t campCookingId);
Data GetCampStoryResult(int64_t charaId);
Data GetCampPlaying(int64_t worldLayerId, int64_t questId, const List<int64_t>& charaIds);

Ref<SnsQuestData> CreateQuestData(const PartyEditQuestInfo& quest); // the town or the event, and the quest there
Data GetBattle(MstSnsMessageEnum messageType, const SnsQuestData& quest, int64_t enemyId, int64_t enemyLevel,
    const List<int64_t>& charaIds);

// ---- what they have become

Data GetStyleRarityBreak(int64_t styleId, int64_t rarityId);
Data GetDramaResultAbilityPanelUnlock(int64_t styleId, int64_t abilityId);
Data GetWeaponUpgradeSuccess(int64_t recipeId, float successRate);
Data GetMagicStoneGenerateSuccess(int64_t recipeId, const List<Ref<ItemModel>>& stones);
Data GetMagicStoneRecycleSuccess(int64_t recipeId, int64_t magicStoneId, int64_t materialId);
Data GetCharacterInfoImage(int64_t styleId);
Data GetWeaponInfoImage(int64_t weaponUniqueIndex);
Data GetSpiritInfoImage(int64_t spiritUniqueIndex);
Data GetPartyEditHomeImage(int64_t partyNo);
Data GetPartyEditDungeonImage(const PartyData* party, const SnsQuestData& quest);
Data GetPartyEditQuestReadyImage(const SnsQuestData& quest, const List<int64_t>& charaIds);

// ---- draws

struct Draw
{
    int64_t StyleId = 0, SpiritId = 0; // who came, or what
    bool IsPickup = false;
    std::string GachaName;
};
Data GetGachaStyleGet(const Draw& draw);
Data GetGachaSpiritGet(const Draw& draw);
Data GetGachaResult(const Draw& draw, int64_t lotCount);
Data GetEventGachaResultWeaponDetail(int64_t weaponId);

// ---- stories and answers

Data GetDramaData(const std::string& speaker, const std::string& line, const std::string& title);
Data GetDestinyChoiceHistory();
Data GetDestinyEndingImage(int64_t destinyId, int64_t kingSignRouteNo, MstDestinyRouteTypeFlags routeType,
    MstDestinyEndingTypeEnum endingType);
Data GetDestinyEndingMovie(int64_t destinyId, MstDestinyRouteTypeFlags routeType, MstDestinyEndingTypeEnum endingType);

// ---- the player

Data GetProfilePublic();
Data GetProfileMyPhoto();
Data GetProfileDestiny();

// ---- among others

Data GetEventRankingNow(MstEventTypeEnum eventType, int64_t eventId, int64_t rank);
Data GetEventRankingWinning(MstEventTypeEnum eventType, int64_t eventId, int64_t order, int64_t titleId,
    MstSeasonChallengeRankTypeEnum rankType);
Data GetEventRankingTop10(const std::string& title, Time updateTime);
Data GetContributionRankWinning(int64_t contributionId, MstContributionRankEnum rankType);
Data GetWallDefenseApostleDefeat(int64_t eventId, const std::string& foe, int64_t chainNum);
Data GetWallDefenseWeakProgress(int64_t eventId); // how far all have driven it back, and who leads the player's parties

} // namespace SnsContents
} // namespace App
