// What screens call in place of the widgets themselves. Each does one thing to one widget, and nothing to a missing
// one: a layout may leave out whatever it likes.
#pragma once
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"
#include "ui/AppToggle.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

class InputFieldValidate;
class QelUIRubyText;

namespace UIUtil
{

// ---- showing and hiding

void SetDisplay(SceneObject* object, bool onOff);
void SetDisplay(Component* component, bool onOff); // its object
void SetDisplay(Image* image, bool onOff); // the picture alone
bool IsDisplayHierarchy(const SceneObject* object);
bool IsDisplayHierarchy(const Component* component);

// ---- texts

void SetText(Label* label, const Text& text); // an absent text leaves the old one
void SetText(QelUIRubyText* label, const Text& text);
void SetText(AppButton* button, const Text& text); // the first label in it, hidden ones too
void SetText(InputField* field, const Text& text);
std::string CutText(std::string_view text, int maxTextNum); // counts what a reader takes for one character
bool IsExistMultiChar(std::string_view text); // one that is made of several units
std::string DropMultiChars(std::string_view text);
bool IsSVS(char16_t unit); // a variation selector
bool IsFVS(char16_t unit);
// The field's guard, made if there is none.
Handle<InputFieldValidate> InitInputFieldValidate(InputField* field, int endEditCutTextNum, bool enableWordCheck);
void AddListenerOnValueChanged(InputField* field, const Callback<void(std::string)>& onValueChanged);

// ---- colours

void SetColor(Image* image, Colour color);
void SetColor(Label* label, Colour color);

// ---- clips

bool IsSetupFinished(const ClipPlayer* player);
void PlaySafe(ClipPlayer* player, std::string_view name);
void PlaySafeQueued(ClipPlayer* player, std::string_view name, ClipPlayer::QueueMode mode);
void StopSafe(ClipPlayer* player);
void StopSafe(ClipPlayer* player, std::string_view name);
void Restart(ClipPlayer* player, std::string_view name); // from its first moment
float GetNormalizedTime(const ClipPlayer* player, std::string_view name);
void SetNormalizedTime(ClipPlayer* player, std::string_view name, float normalizedTime);
float GetAnimLength(const ClipPlayer* player, std::string_view name);
bool IsFinishedNormalizedTime(const ClipPlayer* player, std::string_view name); // a looping one counts as finished
Routine WaitForNormalizedTime(Handle<ClipPlayer> player, std::string name);
Routine WaitForPlayAnimation(Handle<ClipPlayer> player, std::string name); // plays it once

// ---- controls

void SetButtonInteractable(AppButton* button, bool onOff);
void SetButtonSeMute(AppButton* button, bool mute);
void SetButtonSeType(AppButton* button, SeMap::SystemType type);
void AddListener(AppButton* button, const Callback<void()>& onClick);
void RemoveListener(AppButton* button, const Callback<void()>& onClick);
void AddListenerLongPress(AppButton* button, const Callback<void()>& onLongPress);
void AddListenerHold(AppButton* button, const Callback<void()>& onHold); // for one that counts on while it is held
void AddListenerDown(AppButton* button, const Callback<void()>& onPointerDown);
void AddListenerUp(AppButton* button, const Callback<void()>& onPointerUp);
void AddListenerPointerEnter(AppButton* button, const Callback<void()>& onPointerEnter);
void AddListenerPointerExit(AppButton* button, const Callback<void()>& onPointerExit);
void RemoveAllListeners(AppButton* button);
void AddListener(AppToggle* toggle, const Callback<void(bool)>& onValueChanged);
// Switches it without telling this handler, which is registered afterwards.
void SetToggleValueDirect(Toggle* toggle, bool onOff, const Callback<void(bool)>& onValueChanged);
void SetDropdownValueDirect(Dropdown* dropdown, int value, const Callback<void(int)>& onValueChanged);
void SetGaugeValue(QelUIGauge* gauge, float value);

} // namespace UIUtil
} // namespace App
