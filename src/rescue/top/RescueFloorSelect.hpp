#pragma once
#include "events/EventTopCanvas.hpp"
#include "kit/coast/WorldMapBanner.hpp"
#include "kit/rescue/RescueProof.hpp"
#include "quest/detail/QuestDetail.hpp"
#include "rescue/top/RescueFeaturedMission.hpp"
#include "rescue/top/RescueFloorIcon.hpp"
#include "rescue/top/RescueHistoryList.hpp"
#include "rescue/top/RescueLayerInformation.hpp"
#include "rescue/top/RescueMapBackGround.hpp"
#include "rescue/top/RescueRequesting.hpp"

#include <optional>

namespace App
{

// The shaft with its layers and floors, and who calls from there. Whatever the server has a say in, it asks of its
// RescueSequence.
class RescueFloorSelect final : public EventTopCanvas
{
public:
    struct Setting
    {
        Ref<const MstRescueRecord> RescueRecord;
        Ref<ProfileDisplayData> RescuerData; // has just come for the player; none: nobody
        List<Ref<RescueRequestAppeal>> AppealUsers;
    };

    Callback<void(int64_t layerId, int64_t floorIdx)> OnEntry;
    Callback<void()> OnRetire, OnRefresh, OnHistory;
    Callback<void(SceneDefine::StaticScene scene, int64_t eventPlaceId)> OnTransStory; // of the event

    Routine Setup(Setting setting); // again whenever the player's data have changed; ends when the player may go on
    Routine ShowHistory(RescueEvents::RescueHistoryData history); // until it is closed
    void KeepRequesting() { _rescueRequesting->KeepRequesting(); } // nobody has come yet
    Routine WaitRequestingClose() { return _rescueRequesting->Close(); } // if it is open

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowFooter() override;

    // ---- what is shown
    Routine ShowLayer();
    Routine ChangeLayer(int64_t layerId);
    float ShowFloors(); // where the next one is
    void ShowMissions();
    void ShowProof();
    void ShowBanner();

    // ---- what there is to tell: RescueFloorSelectNews.cpp
    Routine TellNews();
    Routine OpenRequesting();
    Ref<const MstRescueLayerFloorRecord> GetWaitingFloor() const; // where the crew has fallen
    Routine ShowRescuer();
    Routine OfferFriendship();
    Routine TellFirstClear(Ref<const MstRescueLayerRecord> cleared);

    // ---- what the player asks for
    Routine AskEntry(int64_t floorIdx);
    Routine AskRetire();
    Routine EditParty();
    Routine ShowSpiritInfo(float rate);

    Handle<SceneObject> _badgeMission, _iconRoot;
    Handle<AppButton> _btnMissionShortcut;
    Handle<ClipPlayer> _animWipe; // "In", "Out"
    Handle<Label> _textEventPoint;
    Handle<RescueLayerInformation> _layerInfo;
    Handle<RescueMapBackGround> _mapBackGround;
    Handle<RescueProof> _proof;
    Handle<RescueFeaturedMission> _featuredMission;
    Handle<RescueRequesting> _rescueRequesting;
    Handle<WorldMapBanner> _storyBanner;
    Ref<const Template> _floorIconPrefab;

    Answer<RescueHistoryList::Sorting> _historySorting;
    Setting _setting;
    std::optional<RescueProgress> _progress;
    int64_t _currentLayerId = 0; // in view
    std::vector<Handle<RescueFloorIcon>> _floorIcons;
    Handle<QuestDetail> _questDetail;
};

} // namespace App
