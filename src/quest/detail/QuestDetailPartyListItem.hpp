#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "engine/ui/Label.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/DungeonHpGauge.hpp"
#include "ui/AppButton.hpp"
#include "ui/effects/QelUIDecorator.hpp"

namespace App
{

struct ClientPartyUnitData;

// One of those who go: how well they suit the quest, and what speaks against them: quest/PartyMember.json
class QuestDetailPartyListItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<ClientPartyUnitData> UnitData; // none: nobody stands there
        PartyEditQuestInfo QuestInfo;
        Callback<void(int64_t styleId)> OnTapItem; // 0 for nobody
        bool Unchangeable = false;
        bool IsGuest = false;
        bool IsOnRun = false; // shows what they have left
    };

    void Initialize(Setting setting);
    void SetButtonEnable(bool isOn) { _button->Interactable = isOn; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override { PlayFullOverDrive(); }
    void ShowLevel();
    void ShowMarks();
    bool HasBonus() const;
    void ShowWhatIsLeft();
    void PlayFullOverDrive();

    Handle<AppButton> _button;
    Handle<Image> _styleImage;
    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<Label> _levelText, _conditionText;
    Handle<SceneObject> _nullDispParam; // the level, with whatever lies below it
    Handle<SceneObject> _conditionMark, _nullCampMark, _keyCharaIcon, _eventBonusIcon;
    Handle<SceneObject> _eventBonusIconObject, _seasonChallengeBonusIconObject; // one of them is in that
    Handle<SceneObject> _nobody; // covers an empty place
    Handle<DungeonHpGauge> _hpGauge;
    Handle<QelUIGauge> _odGauge;
    Handle<ClipPlayer> _animOdMaxAppeal; // "Loop01" while that one is full
    Handle<QelUIDecorator> _uiDecorator; // of the picture
    Colour _enough, _tooLow; // the colours of a level, beside what is recommended

    Setting _setting;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
