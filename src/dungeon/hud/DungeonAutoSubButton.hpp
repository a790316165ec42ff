#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

enum class DungeonAutoMode : int32_t // as it is remembered
{
    None,
    Exit,
    Search
};

// Where the crew goes by itself: only the button of the way that is chosen is seen.
class DungeonAutoSubButton final : public QelComponent
{
public:
    enum class Mode
    {
        Search,
        Exit
    };

    Callback<void()> OnPointerDownExit, OnPointerDownSearch;

    void Setup(DungeonAutoMode mode); // None changes nothing
    void ChangeMode();
    DungeonAutoMode GetAutoMode() const
    {
        return _mode == Mode::Exit ? DungeonAutoMode::Exit : DungeonAutoMode::Search;
    }
    void SetButtonEnable(bool isEnabled);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SwitchButtonDisplay();

    Handle<AppButton> _btnExit, _btnSearch;
    Handle<Label> _textExit, _textSearch;
    Mode _mode = Mode::Search;
};

} // namespace App
