#pragma once
#include "dialogs/TaskComponent.hpp"
#include "engine/SceneFields.hpp"
#include "gear/information/AccessoryInformation.hpp"
#include "gear/information/SpiritInformation.hpp"
#include "gear/information/WeaponInformation.hpp"
#include "gear/reward/WeaponReward.hpp"
#include "hub/quest/QuestResultData.hpp"
#include "kit/rewards/ItemUses.hpp"
#include "kit/rewards/TreasureResultList.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// What a quest brought. Chests open one after another, the notable weapons before everybody's eyes; then the player may
// look at each of them, and leaves.
class QuestResultItemList final : public TaskComponent
{
public:
    struct Setting
    {
        Handle<SceneObject> UIRoot; // for the windows over it
        Ref<QuestResultData> QuestResult;
        bool DispTitle = false;
        bool IsSkip = false; // of a quest that was skipped: less is shown closely
        int64_t UseSkipTicketNum = 0;
        bool IsGacha = false; // lists these in place of the result's
        List<Ref<ItemModel>> ItemModels;

        List<Ref<ItemModel>> GetItemModels() const;
        int64_t GetGold() const { return IsGacha || !QuestResult ? 0 : QuestResult->GetAddGoldNum(); }
        bool IsValid() const { return IsGacha || QuestResult; }
    };

    void PlayIn(Setting setting);
    Routine PlayStart(); // until the player leaves
    bool IsIdle() const override { return _isWaiting && TaskComponent::IsIdle(); }

    // What the list shows of them: without rewards that were told before, materials of a kind together.
    static List<Ref<ItemModel>> GetShownItems(const List<Ref<ItemModel>>& items, int64_t gold);
    struct Judged
    {
        int64_t RarityId = 0;
        bool IsNew = false;
        bool IsBonus = false; // somebody's presence brought it
        bool IsGoodGrade = false;
    };
    static bool CheckNeedJudgement(const Judged& weapon, bool useSkipTicket); // whether it is shown closely

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    List<int64_t> UsedStyleIds() const; // of those who played
    void ShowCounts(const List<Ref<ItemModel>>& items);
    Routine OpenAll();
    Routine Present(int index, Ref<WeaponData> weapon);
    void OnPressWeapon(const Ref<WeaponData>& weapon);
    void OnPressGoods(const Ref<ItemModel>& item);
    Routine ShowAccessory(Ref<AccessoryData> accessory);
    Routine ShowSpirit(Ref<SpiritData> spirit);
    SnsContents::Data TellQuest() const;
    SnsContents::Data TellWeapon(int64_t weaponId) const; // nothing of a draw
    void Leave();

    Handle<AppButton> _screenBackButton, _okButton; // the first one is the whole screen
    Handle<ClipPlayer> _itemListAnim, _goldListAnim, _buttonListAnim; // "Default"
    Handle<Label> _addGoldNum, _addSpiritMaterialNum;
    Handle<Label> _addWeaponMaterialBlueNum, _addWeaponMaterialRedNum, _addWeaponMaterialGreenNum;
    Handle<SceneObject> _objTitle, _keyCharaCutinRoot;
    Handle<SceneObject> _noRoom; // some of it waits among the gifts
    Handle<TreasureResultList> _treasureResultList;
    Handle<WeaponReward> _weaponReward;
    Handle<ItemUses> _uses;
    Handle<CaptureScreenButton> _captureButton;
    Ref<const Template> _keyCharaCutin, _weaponInformation, _accessoryInformation, _spiritInformation;
    Handle<WeaponInformation> _weaponInfo; // once it was wanted
    Setting _setting;
    bool _isWaiting = false; // for the player to leave
};

} // namespace App
