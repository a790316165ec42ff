#pragma once
#include "dialogs/DialogContent.hpp"
#include "kit/cells/MagicStoneListItem.hpp"

namespace App
{

// All about a kind of stone, and a way to take one out of a weapon.
class MagicStoneInfoDialogContent final : public DialogContent
{
public:
    struct Setting
    {
        int64_t MagicStoneId = 0;
        bool IsRemovable = false;
        Callback<void()> OnChange = {}; // one was taken out
    };

    static Ref<Dialog::Setting> MakeSetting(Setting setting);
    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine TakeOut();

    Handle<MagicStoneListItem> _magicStoneIcon;
    Handle<Label> _magicStoneName, _magicStoneShortText, _magicStoneValueText, _informationText;
    Handle<SceneObject> _buttonRoot;
    Handle<AppButton> _weaponListButton;
    Setting _setting;
};

} // namespace App
