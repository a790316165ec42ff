#pragma once
#include "kit/rewards/TreasureResultListItem.hpp"
#include "records/user/item_model.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <map>

namespace App
{

// What a fight or a quest brought. Gear lies in chests at first; whoever shows the list opens them one after another.
class TreasureResultList final : public QelComponent
{
public:
    using OpenEffectType = TreasureResultListItem::OpenEffectType;

    Callback<void(int, const Ref<ItemModel>&, const Ref<WeaponData>&)> OnPressTreasure;
    Callback<void(const Ref<WeaponData>&)> OnPressWeapon;
    Callback<void(const Ref<ItemModel>&)> OnPressGoods; // anything else

    // Items with their chests. The coats of the party tell who has a voice for what their own presence brought.
    void Initialize(const List<Ref<ItemModel>>& itemModels, List<int64_t> partyStyleIds);
    void Initialize(const std::map<int64_t, int32_t>& treasureModelIds); // so many chests of each kind, to look at
    void InitializeByDungeonItem(const std::map<int64_t, int32_t>& dungeonItemIds);

    void SetDisplay(bool isShown);
    void SetDisplay(int idx, bool isShown);
    void SetTreasureInteractable(bool isEnabled);
    void SetFocus(int idx) { _grid->Focus(idx); }
    void SetOpen(int idx); // seen when its cell is filled the next time
    void SetForceOpen(int idx); // at once; the first of a line is scrolled to
    void OpenAll();
    bool IsOpenAll() const { return GetCloseIndexList().empty(); }
    std::vector<int> GetCloseIndexList() const;
    void SetOpenEffectType(int idx, OpenEffectType type);
    void SetShowRewardFinish(int idx);

    // None, 0 or false for an index that isn't there.
    Ref<WeaponData> GetWeaponData(int idx) const;
    List<Ref<WeaponData>> GetWeaponDataList() const;
    int64_t GetKeyCharaBonusCharaId(int idx) const;
    bool IsNew(int idx) const;
    static int64_t CharaId2StyleId(int64_t charaId, const List<int64_t>& partyStyleIds); // 0 for nobody there

private:
    struct IconData
    {
        Handle<TreasureResultListItem> Item; // that shows it now
        bool Display = false, Opened = false;
        bool TreasureIn = false; // it has come in
        bool ShowRewardOrDetail = false;
        bool IsFirst = false; // not opened yet before the player's eyes
        int64_t TreasureModelId = 0;
        OpenEffectType EffectType = OpenEffectType::Default;
        Ref<App::ItemModel> ItemModel;
        Ref<WeaponData> Weapon;
    };

    void Bind(SceneFields& fields) override;
    static IconData CreateIconData(const Ref<ItemModel>& item);
    void SortIcons();
    void ShowIcons(bool moveTop);
    void OnUpdateItem(int index, SceneObject* cell);
    void SetIcon(int idx, IconData& icon);
    void ShowWeapon(IconData& icon);
    void OnClickTreasureImpl(int idx);
    void OnClickWeaponImpl(int idx);
    void OnClickGoodsImpl(int idx);
    IconData* Find(int idx);
    const IconData* Find(int idx) const { return const_cast<TreasureResultList*>(this)->Find(idx); }

    struct Effect // when a chest of that model is won
    {
        int64_t TreasureModelId = 0;
        Ref<const Engine::Template> Template;
        void Bind(SceneFields& fields) { fields.Bind(NAMED(TreasureModelId, Template)); }
    };

    Handle<QelUIEndlessGrid> _grid;
    std::vector<Effect> _effects;
    List<int64_t> _partyStyleIds;
    std::vector<IconData> _icons;
    bool _treasureInteractable = false;
    bool _keyCharaEffectVoicePlay = false; // said once for all
};

} // namespace App
