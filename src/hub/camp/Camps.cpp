/*
 * Prepares what the camp shows, tells whether stories there are still unread, and reports the
 * story and the meal to the server. A story's effects are applied to the live user data first, and
 * the request is then filled from that changed data, so the order within SendCampResult matters.
 * If the server refuses, those changes are taken back; a meal changes nothing here before its
 * answer.
 */
#include "hub/camp/Camps.hpp"

#include "data/queries/camp/MstCampCookingRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/drama/CalcCampDrama.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "data/user/Clone.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/TakeBack.hpp"
#include "hub/TellRefusal.hpp"
#include "records/master/camp.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"

#include <algorithm>

namespace App
{

namespace
{

// A meal needs two characters besides the hero. Places with a style below 1 are empty and don't
// count: the hero with two others is enough, the hero with one other isn't.
bool IsEnoughForAMeal(const CampData& camp)
{
    const auto heroStyles = GetHeroStyles(Master());
    return std::ranges::count_if(camp.Charas, [&heroStyles](const auto& chara)
               { return chara->StyleId >= 1 && std::ranges::find(heroStyles, chara->StyleId) == heroStyles.end(); })
        >= 2;
}

} // namespace

Ref<CampSetting> Camps::CreateCampSetting(
    const Ref<CampData>& campData, List<int64_t> unlockDramaSceneIds, int64_t findFoodNum) const
{
    if (!campData || campData->State == MstCampControlTypeEnum::Invalid)
        return nullptr;
    // The setting gets its own copy of the camp, because the dish may be cleared in it just below.
    // The user's record must keep its dish.
    const auto setting = MakeRef<CampSetting>(CampSetting{.Camp = Clone(campData),
        .TotalBondPoint = Hub<Bonds>()->GetTotalBondPoint(campData->WorldLayerId),
        .FindFoodNum = findFoodNum});
    if (!IsEnoughForAMeal(*campData))
        setting->Camp->CookingId = 0;
    // An absent list is not taken over, so the field keeps the empty list it starts with.
    if (!unlockDramaSceneIds.IsAbsent())
        setting->UnlockDramaSceneIds = std::move(unlockDramaSceneIds);
    return setting;
}

bool Camps::IsForceCamp(int64_t worldLayerId) const
{
    // The map waits only for a camp in this very layer; one in another layer doesn't hold it up.
    if (!IsValidCamp(&User()) || User().Camp->WorldLayerId != worldLayerId)
        return false;
    // The camp may tell stories of other towns, so all world layers are tried. One is enough if
    // its story is told at this camp and a page of it is unread.
    return std::ranges::any_of(Master().Get<MstWorldLayerRecord>(),
        [&](const MstWorldLayerRecord& town)
        {
            return CalcCampDrama::IsToldAt(worldLayerId, town.Id, Master())
                && ExistUnreadDrama(MstDramaSceneTypeEnum::Varnel, town.Id);
        });
}

bool Camps::ExistUnreadDrama(MstDramaSceneTypeEnum sceneType, int64_t worldLayerId) const
{
    // Which scenes exist comes from the master data, and whether they were read from the user's. A
    // chapter without scenes of this type gives false.
    const int64_t chapterId = GetChapterId(Master().Get<MstDramaChapterRecord>(), worldLayerId);
    return std::ranges::any_of(GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), chapterId, sceneType),
        [this](const auto& scene) { return IsUnread(GetDramaSceneData(&User(), scene->Id)); });
}

List<Ref<FoodData>> Camps::GetHavingFoodDatas(int64_t worldLayerId) const
{
    // Food that has run out may still have an entry with a count of 0, so the count is checked as
    // well as the layer. The result holds the user's own entries, not clones.
    const auto usable = GetFoodRecords(Master().Get<MstFoodRecord>(), worldLayerId);
    auto foods = List<Ref<FoodData>>::Empty();
    std::ranges::copy_if(User().Foods, std::back_inserter(foods),
        [&usable](const auto& food)
        {
            return food->CurrentCnt >= 1
                && std::ranges::any_of(usable, [&food](const auto& row) { return row->Id == food->FoodId; });
        });
    return foods;
}

Reply<std::pair<Ref<StoryProgress::UnlockDramaResult>, Ref<CalcBond::Result>>> Camps::SendCampResult(
    Ref<DramaResult> dramaResult)
{
    const auto unlocked = MakeRef<StoryProgress::UnlockDramaResult>();
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(dramaResult->DramaSceneId);
    // This check stands before the first change to the user, so leaving here needs nothing taken
    // back. The null bond result sets this case apart from a story that merely raised no bond.
    if (!scene || scene->Id <= 0 || !IsValidCamp(&User()))
        co_return {unlocked, nullptr};
    for (const int64_t id : dramaResult->DramaFlags)
        SetDramaFlagData(LiveUser(), MakeRef<DramaFlagData>(DramaFlagData{.DramaFlagId = id, .Achieved = true}));
    // The bonds are raised before the report is built, since the report takes its scene sets from
    // this result.
    const auto up = Hub<Bonds>()->SetDramaResultBondUp(*dramaResult);
    unlocked->BondUpCharaIds = CalcBond::GetCharaIds(up.Result);
    StoryProgress& stories = *Hub<StoryProgress>();
    stories.SetDramaResultKeyword(*dramaResult);
    stories.SetDramaResultRead(*dramaResult);
    unlocked->UnlockDramaSceneIds = stories.SetDramaResultUnlockDrama(
        User().Camp->QuestId, User().Camp->WorldLayerId, dramaResult->GetDramaEventSets());

    ProtocolCampResultRequest request;
    request.DramaResultUnitData = dramaResult->CreateReport();
    // These replace the set that CreateReport made from the same story. The difference shows when
    // no bond target was named: CreateReport alone would send one set without targets, and this
    // sends none.
    request.DramaResultUnitData->SceneSets = up.Setting.SceneSets;
    // Flags and keywords are sent as whole lists, including what the story has just added, so
    // these lines must stay below the changes above.
    request.DramaFlags = User().DramaFlags;
    request.Keywords = User().Keywords;
    const auto answer =
        co_await Ask(std::move(request), {.BeforeMerge = TakeBackIfRefused<ProtocolCampResultResponse>()});
    // There are three ways out. A refusal is told to the player and gives an empty unlock result
    // with a null bond result. A success brings the server's rewards and bond result. Without an
    // answer, the unlocks and bonds calculated here stand, with no rewards.
    if (answer && !IsSuccess(answer))
    {
        co_yield TellRefusal(answer);
        co_return {MakeRef<StoryProgress::UnlockDramaResult>(), nullptr};
    }
    if (answer)
        unlocked->RewardModels = answer->RewardItems;
    co_return {unlocked, answer ? answer->BondResult : MakeRef<CalcBond::Result>(up.Result)};
}

Reply<Ref<CalcBond::Result>> Camps::SendCampCookingResult(int64_t cookingId, List<int64_t> charaIds)
{
    ProtocolCampCookingResultRequest request;
    request.ReadCookingId = cookingId;
    request.ChoiceCharaIds = std::move(charaIds);
    // The bond result comes only from the server; without an answer it is null, as no gain is
    // calculated here.
    const auto answer = co_await Ask(std::move(request));
    co_yield TellRefusal(answer);
    co_return answer ? answer->BondResult : nullptr;
}

} // namespace App
