#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/protocol/present.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// One present: what it is and who sends it; how long it waits, or when it was taken.
class PresentBoxListItem final : public QelComponent
{
public:
    Callback<void(Ref<PresentInfo>)> OnTapReceive;

    void Initialize(const Ref<PresentInfo>& present);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<ItemModelIcon> _icon;
    Handle<Label> _itemName, _itemNum, _message, _date;
    Handle<AppButton> _receiveButton; // none in the list of those that were taken
    Ref<PresentInfo> _present;
};

} // namespace App
