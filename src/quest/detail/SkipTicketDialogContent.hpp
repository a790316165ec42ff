#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Slider.hpp"

namespace App
{

// How many: pulled along a line, or one by one.
class QuestDetailSliderBar final : public QelComponent
{
public:
    struct Setting
    {
        int64_t InitNum = 1, MinNum = 1, HaveNum = 0, MaxNum = 0;
    };
    Callback<void(int64_t useNum)> OnValueChanged;

    void Initialize(Setting setting);
    int64_t GetUseNum() const { return _useNum; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void Set(int64_t useNum);
    void Show();

    Handle<Label> _useNumText, _havingNumText;
    Handle<Slider> _slider;
    Handle<AppButton> _leftButton, _rightButton;
    int64_t _useNum = 1, _minNum = 1, _canUseMaxNum = 1;
    int _held = 0; // the way in which a button that is held down goes on
};

// How often a way that is known by heart is skipped, and what that takes: quest/SkipTicketDialogContent.json
class SkipTicketDialogContent final : public DialogContent
{
public:
    static Reply<int64_t> Ask(int32_t useApBySkip); // a number that the player can pay, or 0
    void Initialize(int32_t useApBySkip, const Answer<int64_t>& useCount);

private:
    void Bind(SceneFields& fields) override;
    void Click(Dialog::ButtonType type) override;
    int64_t GetAfterAp() const;
    void SetText();
    Routine Recover();

    Handle<QuestDetailSliderBar> _questDetailSlider;
    Handle<Label> _currentApText, _afterApText, _currentTicketText, _afterTicketText;
    Colour _enough, _tooFew;

    Answer<int64_t> _useCount;
    int64_t _haveTicketNum = 0, _useApBySkip = 0;
};

} // namespace App
