#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "coast/TranslateSetting.hpp"
#include "core/QelComponent.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "dialogs/Dialog.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// About a quest of the coast, in a dialog: it has just opened, or what it still asks for: coast/WorldMapDialogContent
class WorldMapDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class DialogContentType
    {
        NeedDestinyChoice, // somebody hasn't joined yet
        NotMakeCondition, // it can't be played yet
        NewQuestInfo,
        NotPlayableQuestInfo // it has opened, and can't be played yet
    };
    struct Setting
    {
        DialogContentType Type{};
        int64_t TargetDestinyStyle = 0; // NeedDestinyChoice
        List<Ref<const MstQuestConditionRecord>> PlayableConditions =
            List<Ref<const MstQuestConditionRecord>>::Empty(); // those that aren't met
        Ref<const MstQuestRecord> TargetQuestRecord; // whose they are
        Ref<const MstQuestRecord> OpenPlayableQuestRecord; // NewQuestInfo
    };

    static Ref<Dialog::Setting> MakeDialog(std::string title, const Setting& setting); // with an Ok
    static void OfferMove(Dialog::Setting& dialog, MstMessageTypeEnum stay, const Callback<void()>& onMove);

    void Initialize(const Setting& setting);
    static std::string GetConditionsText(const Setting& setting, const std::string& caution); // in that colour

private:
    void Bind(SceneFields& fields) override;

    void ShowMissingStyle(int64_t styleId);
    void ShowPicture(const MstQuestRecord* quest); // the person's whom it is about, or the place's
    std::string GetCautionColour() const;

    Handle<Image> _iconImage;
    Handle<SceneObject> _eventStoryIcon;
    Handle<Label> _infoText;
    Handle<ColorContainer> _textColorContainer; // "CautionLv2"
    SpriteManager::LoadInfo _loadInfo;
};

// Why a quest can't be played, and the way to what has to be done before. None where there is nothing to say. A
// `forceOtherPlaceMove` also leads to quests of the same place.
Ref<Dialog::Setting> GetWorldMapDialogContentSetting(const Ref<const MstQuestRecord>& quest,
    CalcQuest::QuestPlayableCheckResultEnum playableCheck,
    const Callback<void(std::optional<TranslateSetting>)>& toOtherPlaceAction, bool forceOtherPlaceMove);
// Shows that dialog, if there is one.
Routine TellWhyNotPlayable(Ref<const MstQuestRecord> quest, CalcQuest::QuestPlayableCheckResultEnum playableCheck,
    Callback<void(std::optional<TranslateSetting>)> toOtherPlaceAction, bool forceOtherPlaceMove);

} // namespace App
