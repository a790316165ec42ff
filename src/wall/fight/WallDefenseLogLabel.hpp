#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A name in the log of the wall, and what they are named for. Whoever can be tapped is underlined: wall/LogLabel.json
class WallDefenseLogLabel final : public QelComponent
{
public:
    void Show(const std::string& title, const std::string& name, const Callback<void()>& onTap = {});
    void Hide();

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _textTitle, _textName;
    Handle<SceneObject> _underline;
    Handle<AppButton> _button;
    Colour _plain, _link;
};

} // namespace App
