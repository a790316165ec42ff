#pragma once
#include "dialogs/Dialog.hpp"
#include "records/master/common_names.hpp"

namespace App
{

// The player has no room for more Salvage, Glims or trinkets.
class ItemCountCautionDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        MstItemTypeEnum OverType{}; // Weapon, Spirit or Accessory
    };
    void Initialize(Setting setting);

    static Ref<Dialog::Setting> Make(MstItemTypeEnum overType); // the whole dialog; Yes leads to where room is made

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_cautionTitle, _cautionMessage)); }

    Handle<Label> _cautionTitle, _cautionMessage;
};

} // namespace App
