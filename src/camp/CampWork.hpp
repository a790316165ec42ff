#pragma once
#include "camp/figures/CampCharaActor.hpp"
#include "camp/figures/CampObjectActor.hpp"
#include "data/rules/drama/CalcCampDrama.hpp"
#include "hub/drama/DramaSetting.hpp"

#include <map>
#include <optional>

namespace App
{

enum class DramaRewardType // what a talk brings
{
    Ability, // something comes back to them
    BondSmall,
    BondBig,
    Cooking,
    Episode, // of the record book
    None
};

// What can be had at each place of a camp: a talk, or the dish in the pot.
class CampOffers
{
public:
    struct DramaSceneDetailData
    {
        int64_t DramaSceneId = 0, CookingId = 0; // one of them
        bool operator==(const DramaSceneDetailData&) const = default;
    };
    using Details = std::vector<DramaSceneDetailData>; // the first one is offered

    CampOffers() = default;
    CampOffers(const CalcCampDrama::Result& dramas, int64_t cookingId); // 0 without a dish

    const Details& GetDetails(MstCampFieldPositionEnum position) const;
    DramaSceneDetailData GetOffer(MstCampFieldPositionEnum position) const; // nothing where there is none
    std::vector<MstCampFieldPositionEnum> GetOfferingPositions() const; // in their order
    std::vector<MstCampFieldPositionEnum> GetPositionsOf(int64_t dramaSceneId) const;
    bool IsOffered(int64_t dramaSceneId) const; // first of all, somewhere

    // The next one to the left or to the right that offers something, round the fire; the same one without another.
    MstCampFieldPositionEnum GetNeighbour(MstCampFieldPositionEnum position, bool isRight) const;

private:
    std::map<MstCampFieldPositionEnum, Details> _posToDramaSceneDetails;
};

// What has happened at a camp so far. Taps only leave a note here; the state that waits for them takes it.
struct CampWork
{
    enum class MenuButton
    {
        None,
        Varnel,
        Rest
    };

    MenuButton LastClickMenuButton{};
    std::optional<bool> LastClickMenuMessageButton; // yes or no to a talk
    std::optional<bool> LastClickCookingMenu; // these two cook, or nobody does
    MstCampFieldPositionEnum LastClickFieldPos{};

    MstCampFieldPositionEnum TargetFieldPos{}; // who is asked, for what
    int64_t TargetDramaSceneId = 0, TargetCookingId = 0;
    int64_t UnreadVarnelDramaSceneId = 0; // the hero has to tell it before anybody may leave
    std::vector<MstCampFieldPositionEnum> CookingMemberPos; // in the order of the taps
    std::vector<Handle<CampCharaActor>> CookingCandidateActors;
    int64_t CurrentTeamBondPoint = 0; // when everybody sat down
    Ref<App::DramaResult> DramaResult;

    CampOffers Offers;
    std::vector<Handle<CampCharaActor>> CharaActors;
    Handle<CampObjectActor> ObjectActor;

    Handle<CampCharaActor> GetCharaActor(MstCampFieldPositionEnum position) const;
    Handle<CampBaseActor> GetActor(MstCampFieldPositionEnum position) const; // the pot, too
    bool IsActorSetupFinished() const;
    void ClearTarget();
};

} // namespace App
