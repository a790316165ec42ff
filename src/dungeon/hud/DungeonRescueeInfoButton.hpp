#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// How many have been brought up from this floor; a tap asks for the list: rescue/RescueeInfoButton.json
class DungeonRescueeInfoButton final : public QelComponent
{
public:
    Callback<void()> OnClickCallbak;
    void UpdateRescuedNum(int32_t num);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _textRescuedNum)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<Label> _textRescuedNum;
};

} // namespace App
