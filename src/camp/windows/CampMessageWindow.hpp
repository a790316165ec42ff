#pragma once
#include "bond/StoryMarks.hpp"
#include "camp/CampWork.hpp"
#include "camp/windows/StoryConditionIcons.hpp"
#include "dialogs/Screen.hpp"
#include "drama/portrait/PortraitSlot.hpp"

namespace App
{

// Somebody at the fire asks: shall we talk? The pot asks, too. It only tells what was tapped: camp/MessageWindow.json
class CampMessageWindow final : public Screen
{
public:
    struct Setting
    {
        MstQuestDifficultyEnum Difficulty{};
        int64_t WorldLayerId = 0;
        int64_t CharaId = 0; // 0 for the pot
        int64_t DramaSceneId = 0, CookingId = 0; // one of them
        MstCampFieldPositionEnum FieldPos{};
        DramaRewardType RewardType = DramaRewardType::None;
    };
    using NeedCharaDatas = std::vector<StoryProgress::BondStoryNeedCharaData>;

    Callback<void(bool isYes)> OnClick;
    Callback<void(MstCampFieldPositionEnum)> OnClickLeft, OnClickRight; // from the place that it speaks for
    Callback<void(NeedCharaDatas)> OnClickInfo;
    bool IsOpen = false;

    Routine StartIn(Setting setting); // ends when it can be tapped
    Routine StartOut();
    void StartOutNoWait();
    void SetInputIgnore(bool onOff) { _inputIgnore = onOff; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Answer(false); }
    void Answer(bool isYes);

    void PlayOut();
    void LoadPortrait();
    void ShowReward();
    void ShowTexts();
    void ShowConditions();

    Handle<ClipPlayer> _rootAnim; // "In", "Out"
    Handle<ClipPlayer> _destinyAnim; // of a story of the record book: "In", "Loop", "Out"
    Handle<SceneObject> _objCharaNameLine, _objProgress, _objRewardRoot, _objRewardAbility, _objRewardBond,
        _objTitleRoot, _objTalk, _objDish;
    StoryMarks _marks;
    StoryConditionIcons _conditionIcons;
    Handle<Label> _textCharaName, _textMessage, _textRewardType, _textTitleKind, _textStoryTitle;
    Handle<AppButton> _infoButton, _yesButton, _noButton, _leftButton, _rightButton;
    Handle<SceneObject> _nullChara, _nullSpirit; // where people stand, and whoever cooks

    Setting _setting;
    Ref<const MstDramaSceneRecord> _dramaSceneRecord;
    Ref<const MstCampCookingRecord> _campCookingRecord;
    PortraitSlot _portrait;
    bool _inputIgnore = false;
};

} // namespace App
