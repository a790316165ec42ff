#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "engine/ui/Label.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUIGauge.hpp"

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
    void ShowLevel();
    void ShowMarks();
    bool HasBonus() const;
    void ShowWhatIsLeft();

    Handle<AppButton> _button;
    Handle<Image> _styleImage;
    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<Label> _levelText, _conditionText;
    Handle<SceneObject> _conditionMark, _nullCampMark, _keyCharaIcon, _eventBonusIcon;
    Handle<SceneObject> _nobody; // covers an empty place
    Handle<QelUIGauge> _hpGauge, _odGauge;
    Colour _enough, _tooLow; // the colours of a level, beside what is recommended

    Setting _setting;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
