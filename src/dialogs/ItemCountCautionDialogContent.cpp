/*
 * Builds the warning that the bag is full for one kind of item, and fills in its texts. Make
 * prepares the whole dialog and stores the item type in it; Initialize later uses that type to
 * choose title and message. Opening the dialog and acting on Yes are left to the caller.
 */
#include "dialogs/ItemCountCautionDialogContent.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ItemCountCautionDialogContent)

Ref<Dialog::Setting> ItemCountCautionDialogContent::Make(MstItemTypeEnum overType)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "dialogs/ItemCountCautionDialogContent");
    dialog->EnableHeader = false;
    dialog->InitializeContent<ItemCountCautionDialogContent>(Setting{.OverType = overType});
    // Only the label of Yes depends on the type: Spirit has its own, the other types share one.
    dialog->SetYesNo(overType == MstItemTypeEnum::Spirit ? MstMessageTypeEnum::MsgDismantleForSpirit
                                                         : MstMessageTypeEnum::MsgDismantle,
        MstMessageTypeEnum::Cancel);
    return dialog;
}

void ItemCountCautionDialogContent::Initialize(Setting setting)
{
    using Type = MstMessageTypeEnum;
    // The title is one sentence for all kinds, with the name of the kind put in; the message is
    // separate for each.
    const auto show = [this](Type kind, Type message)
    {
        UIUtil::SetText(_cautionTitle, Message::Get(Type::MsgOverEquipCount, {Message::Get(kind)}));
        UIUtil::SetText(_cautionMessage, Message::Get(message));
    };
    switch (setting.OverType)
    {
    case MstItemTypeEnum::Weapon: return show(Type::Weapon, Type::MsgOverWeaponCount);
    case MstItemTypeEnum::Spirit: return show(Type::Spirit, Type::MsgOverSpiritCount);
    case MstItemTypeEnum::Accessory: return show(Type::Accessory, Type::MsgOverAccessoryCount);
    // Other types leave both labels as they were.
    default: return;
    }
}

} // namespace App
