#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A button over the whole screen: a tap cuts short whatever is waited for here, until it is shown anew.
// dialogs/SkipScreen.json
class SkipScreen final : public QelComponent
{
public:
    void Show();
    void Hide() { UIUtil::SetDisplay(_button, false); } // what was skipped stays skipped
    bool IsSkipped() const { return _isSkipped; }

    Routine WaitForClip(Handle<ClipPlayer> player, std::string clip); // plays it; a tap jumps to its end
    Routine WaitForSeconds(float seconds);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    bool _isSkipped = false;
};

} // namespace App
