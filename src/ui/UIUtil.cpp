/*
 * Stands between screens and widgets, so that a null pointer makes a call do nothing or return a
 * plain default. Clip helpers mostly go through Find, which also wants the player ready and the
 * clip known to it. Text helpers group UTF-16 units with Elements, so that a surrogate pair or a
 * letter with its marks is counted, cut or dropped as a whole. Listener helpers ignore empty
 * callbacks too.
 */
#include "ui/UIUtil.hpp"

#include "base/Format.hpp"
#include "core/util/CombiningMarks.hpp"
#include "ui/QelUIRubyText.hpp"
#include "ui/text/InputFieldValidate.hpp"

namespace App
{

namespace
{

// Where each character ends that a reader takes for one.
std::vector<size_t> Elements(const std::u16string& units)
{
    std::vector<size_t> ends;
    for (size_t i = 0; i < units.size(); ++i)
    {
        // The mask keeps the top six bits, which tell a low surrogate (0xdc00 to 0xdfff) from a
        // high one (0xd800 to 0xdbff). A low one counts only right after a high one.
        const bool isSecondHalf = i > 0 && (units[i] & 0xfc00) == 0xdc00 && (units[i - 1] & 0xfc00) == 0xd800;
        // The first unit opens an element even if it is a mark, since ends.back() needs an entry
        // to extend. For "a", a surrogate pair and "b", the four units give the ends 1, 3 and 4.
        if (i > 0 && (isSecondHalf || IsCombiningMark(units[i])))
            ends.back() = i + 1;
        else
            ends.push_back(i + 1);
    }
    return ends;
}

// Null unless the player is there, is ready and has the clip, so callers need only this one test.
const ClipPlayer::State* Find(const ClipPlayer* player, std::string_view name)
{
    return UIUtil::IsSetupFinished(player) ? player->Find(name) : nullptr;
}

} // namespace

void UIUtil::SetDisplay(SceneObject* object, bool onOff)
{
    if (object)
        object->SetActive(onOff);
}
void UIUtil::SetDisplay(Component* component, bool onOff)
{
    if (component)
        component->GetSceneObject()->SetActive(onOff);
}
void UIUtil::SetDisplay(Image* image, bool onOff)
{
    if (image)
        image->SetEnabled(onOff);
}
bool UIUtil::IsDisplayHierarchy(const SceneObject* object) { return object && object->IsActiveInTree(); }
bool UIUtil::IsDisplayHierarchy(const Component* component)
{
    return component && component->GetSceneObject()->IsActiveInTree();
}

void UIUtil::SetText(Label* label, const Text& text)
{
    if (label && !text.IsAbsent())
        label->Text = text;
}
void UIUtil::SetText(QelUIRubyText* label, const Text& text)
{
    if (label && !text.IsAbsent())
        label->SetText(text);
}
void UIUtil::SetText(AppButton* button, const Text& text)
{
    // The Label overload checks for null and for an absent text, so neither is tested here.
    if (button)
        SetText(button->GetSceneObject()->GetInChildren<Label>(true), text);
}
void UIUtil::SetText(InputField* field, const Text& text)
{
    if (field && !text.IsAbsent())
        field->SetText(text);
}

std::string UIUtil::CutText(std::string_view text, int maxTextNum)
{
    const std::u16string units = ToUtf16(text);
    const std::vector<size_t> ends = Elements(units);
    // Besides keeping nothing, this holds the index below at 0 or more; a limit of 0 would
    // otherwise ask for ends[-1].
    if (maxTextNum <= 0)
        return "";
    // The end of the last element kept is also the number of units to keep: with the ends 1, 3 and
    // 4, a limit of 2 keeps three units. A text within the limit comes back byte for byte, without
    // the way through UTF-16.
    return ends.size() <= size_t(maxTextNum)
        ? std::string(text)
        : ToUtf8(std::u16string_view(units).substr(0, ends[size_t(maxTextNum) - 1]));
}

bool UIUtil::IsExistMultiChar(std::string_view text)
{
    const std::u16string units = ToUtf16(text);
    // Each element of several units makes the first count smaller than the second. An empty text
    // gives 0 and 0, so false.
    return Elements(units).size() != units.size();
}

std::string UIUtil::DropMultiChars(std::string_view text)
{
    const std::u16string units = ToUtf16(text);
    std::u16string kept;
    size_t start = 0;
    for (const size_t end : Elements(units))
    {
        // A longer element goes as a whole, its base letter included, not just its marks.
        if (end == start + 1)
            kept += units[start];
        // Has to move on past dropped elements too, or the next one would seem longer than it is
        // and be dropped as well.
        start = end;
    }
    return ToUtf8(kept);
}

bool UIUtil::IsSVS(char16_t unit) { return unit >= 0xfe00 && unit <= 0xfe0f; }
bool UIUtil::IsFVS(char16_t unit) { return unit >= 0x180b && unit <= 0x180d; }

Handle<InputFieldValidate> UIUtil::InitInputFieldValidate(
    InputField* field, int endEditCutTextNum, bool enableWordCheck)
{
    if (!field)
        return nullptr;
    Handle<InputFieldValidate> guard = field->Get<InputFieldValidate>();
    // A guard that is already on the field is set up again, so repeated calls don't pile up
    // components.
    if (!guard)
        guard = field->GetSceneObject()->Add<InputFieldValidate>();
    guard->Init(endEditCutTextNum);
    guard->EnableWordCheck = enableWordCheck;
    return guard;
}

void UIUtil::AddListenerOnValueChanged(InputField* field, const Callback<void(std::string)>& onValueChanged)
{
    if (field && onValueChanged)
        field->OnValueChanged.AddOnce(onValueChanged);
}

void UIUtil::SetColor(Image* image, Colour color)
{
    if (image)
        image->Tint = color;
}
void UIUtil::SetColor(Label* label, Colour color)
{
    if (label)
        label->Tint = color;
}

bool UIUtil::IsSetupFinished(const ClipPlayer* player) { return player && player->IsReady(); }

void UIUtil::PlaySafe(ClipPlayer* player, std::string_view name)
{
    if (Find(player, name))
        player->Play(name);
}
void UIUtil::PlaySafeQueued(ClipPlayer* player, std::string_view name, ClipPlayer::QueueMode mode)
{
    if (Find(player, name))
        player->PlayQueued(name, mode);
}
void UIUtil::StopSafe(ClipPlayer* player)
{
    if (IsSetupFinished(player))
        player->Stop();
}
void UIUtil::StopSafe(ClipPlayer* player, std::string_view name)
{
    if (Find(player, name))
        player->Stop(name);
}
void UIUtil::Restart(ClipPlayer* player, std::string_view name)
{
    if (!Find(player, name))
        return;
    // Stops the whole player, not just the named clip, so other clips on it end here too.
    player->Stop();
    player->Sample();
    player->Play(name);
}

float UIUtil::GetNormalizedTime(const ClipPlayer* player, std::string_view name)
{
    const ClipPlayer::State* state = Find(player, name);
    // A clip that is stopped gives 0 just as a missing one does, so 0 alone doesn't tell whether
    // it plays.
    return state && state->IsPlaying ? state->NormalizedTime() : 0;
}
void UIUtil::SetNormalizedTime(ClipPlayer* player, std::string_view name, float normalizedTime)
{
    // A clip that isn't playing keeps its time; start it first if it is to begin part of the way
    // through.
    if (const ClipPlayer::State* state = Find(player, name); state && state->IsPlaying)
        player->SetNormalizedTime(name, normalizedTime);
}
float UIUtil::GetAnimLength(const ClipPlayer* player, std::string_view name)
{
    const ClipPlayer::State* state = Find(player, name);
    return state ? state->Length() : 0;
}
bool UIUtil::IsFinishedNormalizedTime(const ClipPlayer* player, std::string_view name)
{
    // A player that is missing or not ready counts as finished, so that a routine waiting for it
    // ends instead of hanging.
    return !IsSetupFinished(player) || player->IsFinished(name);
}

// Takes the handle and the name by value, because the routine goes on after the caller's own
// arguments may be gone.
Routine UIUtil::WaitForNormalizedTime(Handle<ClipPlayer> player, std::string name)
{
    // Tested before the first yield, so a clip that has already finished costs no frame.
    while (!IsFinishedNormalizedTime(player, name))
        co_yield Frame{};
}
Routine UIUtil::WaitForPlayAnimation(Handle<ClipPlayer> player, std::string name)
{
    // Without the clip the routine ends at once, and whatever else the player is showing goes on
    // undisturbed.
    if (!Find(player, name))
        co_return;
    Restart(player, name);
    co_yield WaitForNormalizedTime(player, name);
}

void UIUtil::SetButtonInteractable(AppButton* button, bool onOff)
{
    if (button)
        button->Interactable = onOff;
}
void UIUtil::SetButtonSeMute(AppButton* button, bool mute)
{
    if (button)
        button->Mute = mute;
}
void UIUtil::SetButtonSeType(AppButton* button, SeMap::SystemType type)
{
    if (button)
        button->SystemType = type;
}
void UIUtil::AddListener(AppButton* button, const Callback<void()>& onClick)
{
    if (button && onClick)
        button->AddListenerOnClick(onClick);
}
void UIUtil::RemoveListener(AppButton* button, const Callback<void()>& onClick)
{
    if (button && onClick)
        button->RemoveListenerOnClick(onClick);
}
void UIUtil::AddListenerLongPress(AppButton* button, const Callback<void()>& onLongPress)
{
    if (button && onLongPress)
        button->AddListenerOnLongPress(onLongPress);
}
void UIUtil::AddListenerHold(AppButton* button, const Callback<void()>& onHold)
{
    if (button && onHold)
        button->AddListenerOnHold(onHold);
}
void UIUtil::AddListenerDown(AppButton* button, const Callback<void()>& onPointerDown)
{
    if (button && onPointerDown)
        button->AddListenerOnPointerDown(onPointerDown);
}
void UIUtil::AddListenerUp(AppButton* button, const Callback<void()>& onPointerUp)
{
    if (button && onPointerUp)
        button->AddListenerOnPointerUp(onPointerUp);
}
void UIUtil::AddListenerPointerEnter(AppButton* button, const Callback<void()>& onPointerEnter)
{
    if (button && onPointerEnter)
        button->AddListenerOnPointerEnter(onPointerEnter);
}
void UIUtil::AddListenerPointerExit(AppButton* button, const Callback<void()>& onPointerExit)
{
    if (button && onPointerExit)
        button->AddListenerOnPointerExit(onPointerExit);
}
void UIUtil::RemoveAllListeners(AppButton* button)
{
    if (button)
        button->RemoveAllListeners();
}
void UIUtil::AddListener(AppToggle* toggle, const Callback<void(bool)>& onValueChanged)
{
    if (toggle && onValueChanged)
        toggle->OnValueChanged.AddOnce(onValueChanged);
}
void UIUtil::SetToggleValueDirect(Toggle* toggle, bool onOff, const Callback<void(bool)>& onValueChanged)
{
    // With an empty callback the value isn't set either, so this can't serve as a plain setter.
    if (!toggle || !onValueChanged)
        return;
    // The handler has to be off before the value changes; other handlers of the toggle stay on and
    // may still hear of it.
    toggle->OnValueChanged.Remove(onValueChanged);
    toggle->SetIsOn(onOff);
    toggle->OnValueChanged.Add(onValueChanged);
}
void UIUtil::SetDropdownValueDirect(Dropdown* dropdown, int value, const Callback<void(int)>& onValueChanged)
{
    if (!dropdown || !onValueChanged)
        return;
    // The same order as for the toggle: handler off, value set, handler on.
    dropdown->OnValueChanged.Remove(onValueChanged);
    dropdown->SetValue(value);
    dropdown->OnValueChanged.Add(onValueChanged);
}
void UIUtil::SetGaugeValue(QelUIGauge* gauge, float value)
{
    if (gauge)
        gauge->SetValue(value);
}

} // namespace App
