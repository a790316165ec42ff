#pragma once
#include "dialogs/Dialog.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// How much of the story shall be skipped.
class DramaSkipCheckDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(std::string floorNumStr, bool isAllSkip); // the story's title, and what is marked at first
    bool IsAllSkip() const { return _isAllSkip; } // else up to where the player is asked

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_textFloorNum, _radioButtonAllSkip, _radioButtonSkipToBranch));
    }
    void WhenCreated() override;
    void OnChange(bool isOn) { _isAllSkip = isOn; }

    Handle<Label> _textFloorNum;
    Handle<AppToggle> _radioButtonAllSkip, _radioButtonSkipToBranch; // of one group
    bool _isAllSkip = false;
};

} // namespace App
