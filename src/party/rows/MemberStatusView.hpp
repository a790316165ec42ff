#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/DungeonHpGauge.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "party/PartyEditDefine.hpp"

namespace App
{

// What the cards of members and of guests tell of somebody. It changes neither the member nor their status.
class MemberStatusView final : public QelComponent
{
public:
    struct Setting
    {
        Ref<ClientPartyUnitData> Unit;
        PartyEditParamType ParamType = PartyEditParamType::Home;
        std::optional<PartyEditQuestInfo> QuestInfo;
        int64_t LeastHp = 0; // on a run: what the member had when the card was filled
        bool IsGuest = false;
    };

    void Initialize(const Setting& setting);
    void SetDispStatusType(DispStatusType type);
    bool IsAlive() const { return _hpGauge && _hpGauge->IsAlive(); }
    bool IsLoading() const { return _strip.LoadState && !_strip.LoadState->IsDone(); }
    void ClearImage();

    // Their element and weapon, with arrows for how well they suit that quest.
    static void ShowSigns(AttributionIcon* attributionIcon, WeaponTypeIcon* weaponTypeIcon,
        const ClientPartyUnitData& unit, const PartyEditQuestInfo* questInfo);
    static float GetOverDriveShare(const ClientPartyUnitData& unit, const PartyEditQuestInfo* questInfo); // 1 is full

private:
    struct Stories // how many there are, and how many are known
    {
        int64_t Known = 0, All = 0;
    };

    void Bind(SceneFields& fields) override;
    void ShowNames();
    void ShowParameters();
    void ShowHp(const StatusParam& param);
    void ShowOverDrive();
    void ShowStories();
    void ShowEventBonus();
    Stories CountBondStories() const;
    Stories CountStoryPanels() const;
    std::pair<MstQuestDifficultyEnum, int64_t> GetCampChapter() const; // 0 and 0 where nobody camps

    // Several status types show the level and the might.
    std::vector<Handle<Label>> _levelTexts, _mightTexts;
    Handle<Label> _attackText, _speedText, _styleNameText, _characterNameText, _roleText;
    Handle<Label> _campEpisodeText, _campEpisodeMaxText, _abilityNumText, _abilityMaxNumText, _odNumText;
    Handle<SceneObject> _campInfoBalloon, _nullAbilityNumRoot, _nullKeyCharaIcon, _nullEventBonus, _nullEventBonusValue;
    Handle<Label> _eventBonusValueText; // how much more they count in a season
    Handle<Image> _charaImage;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon;
    Handle<RarityStarList> _rarity;
    Handle<DungeonHpGauge> _hpGauge;
    Handle<QelUIGauge> _odGauge;
    Handle<MaterialContainer> _fontMaterialContainer; // "Status_Up", "Status_Down", "Status_UpMix"
    std::vector<Handle<SceneObject>> _nullDispStatusSet; // by DispStatusType

    Setting _setting;
    SpriteManager::LoadInfo _strip;
};

} // namespace App
