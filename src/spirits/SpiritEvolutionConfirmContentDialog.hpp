#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/items/ItemList.hpp"

namespace App
{

// Asks before a spirit grows: which one, and what that takes.
class SpiritEvolutionConfirmContentDialog final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Ref<Dialog::Setting> MakeQuestion(const Ref<SpiritData>& spirit);
    void Initialize(const Ref<SpiritData>& spirit);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spiritListItem, _materials, _goldText)); }

    Handle<SpiritListItem> _spiritListItem;
    Handle<ItemList> _materials;
    Handle<Label> _goldText;
};

} // namespace App
