#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "kit/cells/WeaponListItem.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Which weapon gives up a stone, when no copy of it is left over.
class MagicStoneRemoveSelectDialogContent final : public DialogContent, public IEventSystemWeaponItem
{
public:
    enum class DispMode // what for
    {
        Set,
        Compose,
        Info
    };

    // None when the player thinks better of it.
    static Reply<Ref<WeaponData>> Ask(int64_t magicStoneId, DispMode mode);
    // The same, and the stone is taken out of it. A failure is told.
    static Reply<bool> TakeOut(int64_t magicStoneId, DispMode mode);

    void Initialize(int64_t magicStoneId, DispMode mode, const Answer<Ref<WeaponData>>& picked);

private:
    struct ItemData
    {
        Ref<WeaponData> Data;
        int64_t Rarity = 0;
        bool IsEquip = false, IsCurrent = false, IsRescue = false; // in any party, in the current one, in a rescue

        auto GetOrder() const { return std::tie(IsRescue, IsCurrent, IsEquip, Rarity); }
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapWeaponItem(WeaponListItem* cell) override;
    void OnPressWeaponItem(WeaponListItem*) override {}
    void OnUpdateItem(int index, SceneObject* object);
    void OnClickDecide();

    Handle<Label> _textMessage;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<AppButton> _btnDecide, _btnCancel;

    std::vector<ItemData> _items;
    Ref<WeaponData> _targetWeaponData;
    Answer<Ref<WeaponData>> _picked;
};

} // namespace App
