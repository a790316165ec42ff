#pragma once
#include "data/queries/lists/SortParam.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "kit/cells/AccessoryListItem.hpp"
#include "kit/cells/MagicStoneListItem.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/cells/WeaponListItem.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/marks/LimitBreakIconList.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "records/protocol/gear_names.hpp"

namespace App
{

// Camp stories that somebody could still tell: in the quest's town, or in all that the player has reached.
int64_t CountCampStories(const PlayerStyleData* style, const PartyEditQuestInfo* quest);

// The marks over the picture of somebody or something in a list: what it is (top left), who uses it (top right), what
// is special about it (right), and the value that the list is sorted by (below). Two marks that share a place take
// turns.
class CommonIconParam final : public QelComponent
{
public:
    enum class Mode
    {
        Character,
        Weapon,
        Spirit,
        ProtectionSpirit,
        Accessory,
        MagicStone
    };

    struct Setting
    {
        struct StyleSetting
        {
            Ref<PlayerStyleData> StyleData;
            App::SortParam::Type SortParam = App::SortParam::Type::Lv;
            bool IsEdit = false; // a party is being made up
            bool IsDungeon = false;
        };
        struct WeaponSetting
        {
            Ref<WeaponData> Weapon;
            WeaponListItem::DispParam DispParam = WeaponListItem::DispParam::Level;
            bool IsDispOtherParty = false;

            static WeaponListItem::DispParam GetDispParam(const SortParam* sortParam);
        };
        struct SpiritSetting
        {
            Ref<SpiritData> Spirit;
            SpiritListItem::DispParam DispParam = SpiritListItem::DispParam::Level;
            bool IsFooter = false; // in the place for the party's own spirit
            bool IsDispOtherParty = true;

            static SpiritListItem::DispParam GetDispParam(const SortParam* sortParam);
        };
        struct AccessorySetting
        {
            Ref<AccessoryData> Accessory;
            AccessoryListItem::DispParam DispParam = AccessoryListItem::DispParam::Attack;
            bool IsDispOtherParty = true;

            static AccessoryListItem::DispParam GetDispParam(const SortParam* sortParam);
        };
        struct MagicStoneSetting
        {
            Ref<MagicStoneData> MagicStone;
            MagicStoneListItem::DispParam DispParam = MagicStoneListItem::DispParam::SelectNum;
            bool IsDispOtherParty = true;
            std::map<int64_t, int64_t> EquipNumDict; // by the stone's id, how many are set on weapons

            static MagicStoneListItem::DispParam GetDispParam(const SortParam* sortParam);
        };

        Mode DispMode = Mode::Character;
        // That of the mode.
        StyleSetting StyleItemSetting;
        WeaponSetting WeaponItemSetting;
        SpiritSetting SpiritItemSetting;
        AccessorySetting AccessoryItemSetting;
        MagicStoneSetting MagicStoneItemSetting;

        Ref<PartyData> CurrentParty; // that is being made up
        List<Ref<PartyData>> LocalPartys; // as they stand on the screen; absent for those that are saved
        Ref<const PartyEditQuestInfo> QuestInfo;
        Ref<const App::EventTimeInfoList> EventTimeInfoList;
        bool IsEnableAnimation = false;
        float DefaultAnimationAlpha = 1; // that of a cell that blinks already
    };

    void Initialize(const Setting& setting); // without something to show nothing changes
    void AllHide();
    void HideTopLeftIcons();
    void HideTopRightIcons();
    void HideMiddleRightIcons();
    void HideParam();

    // The value below the picture. Each does nothing but hide it while another kind of thing is shown.
    void SetParamStyle(SortParam::Type type);
    void SetParamWeapon(WeaponListItem::DispParam param);
    void SetParamSpirit(SpiritListItem::DispParam param);
    void SetParamProtectionSpirit(SpiritListItem::DispParam param);
    void SetParamAccessory(AccessoryListItem::DispParam param);
    void SetParamMagicStone(
        MagicStoneListItem::DispParam param, int64_t rarityId = 0, int64_t selectNum = 0, int64_t equipNum = 0);

    // Each in place of whatever else says who uses it.
    void SetCharaIcon(bool enable, int64_t styleId);
    void SetEquipIcon(bool enable);
    void SetProtectionIcon(bool enable);
    void SetLockIcon(bool enable);

    bool IsDispCharaIcon() const; // anything that says it is in use
    bool IsDispProtection() const;
    int64_t GetEquipStyleId() const { return _equipStyleId; } // 0 for nobody
    bool IsAnimation() const { return IsTopRightAnimation() || IsMiddleRightAnimation(); }
    bool IsTopRightAnimation() const;
    bool IsMiddleRightAnimation() const;
    float CurrentAnimationAlpha() const { return _currentAnimationAlpha; }

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;

    void ShowStyle();
    void ShowWeapon();
    void ShowSpirit();
    void ShowAccessory();
    void ShowMagicStone();

    void ShowAttribution(MstAttributionEnum attribution, const List<MstAttributionEnum>& recommended);
    void ShowJoinStatus(const PlayerStyleData* style);
    // `spirit` is the piece itself, if it is one: it may also be a party's own.
    void ShowUser(const GearPiece& piece, bool isDispOtherParty, const SpiritData* spirit = nullptr);
    void ShowUserInWallDefense(const GearPiece& piece, const SpiritData* spirit);
    void ShowSpiritUser(const SpiritData* spirit);
    bool ShowEvent(const GearPiece& piece); // whether an event's party has it
    void ShowEquip(const Text& text);
    void ShowStatus(const Text& text);
    void ShowBonus(bool isShown);
    void ShowTurns();
    void ShowParam(const Text& text);
    void ShowLevel(const Text& text);
    void ShowLimitBreak(const LimitBreakSetting& setting);
    template <class T>
    void ShowStars(const T& item);
    void ShowSpiritParam(SpiritListItem::DispParam param, bool isProtection);

    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<SceneObject> _gradeRoot;
    Handle<Image> _gradeIcon;
    std::vector<Colour> _gradeColors; // from the lowest grade on
    Handle<SceneObject> _nullProtection, _nullCharaIcon, _nullEquip, _nullCanEdit, _nullCamp, _comBadge;
    Handle<CharacterIcon> _characterIcon;
    Handle<Label> _equiptText, _canEditText;
    Handle<SceneObject> _nullKeyChara, _nullEventBonus, _nullLockIcon;
    Ref<const Template> _eventBonusTemplate, _seasonChallengeBonusTemplate;
    Handle<CanvasGroup> _canEditCanvasGroup, _campCanvasGroup, _bonusCanvasGroup, _lockCanvasGroup;
    Handle<SceneObject> _nullDispParam;
    Handle<Label> _paramText, _lvText;
    Handle<LimitBreakIconList> _limitBreakIconList;
    Handle<RarityStarList> _rarityStarList;
    float _animationSpeed = 1, _animationWaitTime = 1; // of the turns: alpha a second, seconds at each end

    Setting _setting;
    bool _isSet = false;
    Handle<SceneObject> _eventBonusIcon, _seasonChallengeBonusIcon;
    int64_t _equipStyleId = 0;
    float _currentAnimationAlpha = 1, _waitTime = 0;
    bool _isForward = false;
};

} // namespace App
