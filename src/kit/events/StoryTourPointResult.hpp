#pragma once
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/StoryTourPointIcon.hpp"
#include "records/master/story_tour_names.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/ranking.hpp"
#include "ui/text/QelUITextCountUp.hpp"

namespace App
{

class IAudioStatus;
class SkipScreen;

// What a result was worth for the story tour that is on. Every result asks for it, after its own screen; it knows by
// itself whether there is anything to tell. events/StoryTourPointResult.json
//   co_yield StoryTourPointResult::Show(_root, {.ResultMode = …, .RewardList = items, .EventItemDataList = before, …});
class StoryTourPointResult final : public QelComponent
{
public:
    enum class ResultMode
    {
        MainStoryDungeon,
        WorldQuestBattle,
        EscapeDungeon,
        RescueDungeon,
        WallDefenseBattle,
        SeasonChallengeBattle
    };

    struct Setting
    {
        StoryTourPointResult::ResultMode ResultMode{};
        Ref<ClientPartyData> CurrentPartyData;
        std::vector<Ref<ClientPartyData>> OtherPartyDataList; // named, too, while there is room
        int64_t EventId = 0; // of the mode; none for stories
        int64_t WorldLayerId = 0; // of a main story
        List<Ref<ItemModel>> RewardList; // whatever was given
        List<Ref<EventItemData>> EventItemDataList; // the player's before the report, as is the next
        List<Ref<StoryTourInfo>> StoryTourInfoList;
    };

    // It covers the whole screen until the player has seen it. The loading cover makes way for it and comes back.
    static Routine Show(Handle<SceneObject> parent, Setting setting);
    static bool IsShowStoryTourPointResult(const Setting& setting); // there is something to tell

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Routine Play(Ref<const MstStoryTourRecord> tour, Setting setting);
    void ShowPoints(int64_t tourId, const Setting& setting);
    void ShowSlayers(const Setting& setting);
    void PlayCountUpSe(); // the clip calls it
    void EndCountUp();

    Handle<SceneObject> _nullResultObj, _nullSlayerTitleObj, _nullSlayerIconsObj, _layoutGroup;
    Handle<ClipPlayer> _animation; // "Default", "Loop", "Out"
    Handle<QelUITextCountUp> _acquiredPointText, _possessionPointText, _cumulativePointText;
    Handle<Label> _pointNameText, _pointNameBackText; // the second is its shadow
    Handle<StoryTourPointIcon> _pointIcon, _pointEffIcon; // the second is seen while the points are counted
    Handle<Image> _slayerStyleImage, _slayerSpiritImage;
    Ref<const Template> _styleIcon, _spiritIcon;
    Handle<SkipScreen> _skipScreen;
    Handle<TapScreen> _tapScreen;

    SpriteManager::LoadInfo _imageLoadInfo;
    Ref<IAudioStatus> _countUpAudioStatus;
};

} // namespace App
