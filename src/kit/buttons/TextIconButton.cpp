/*
 * Shows the number of a world layer on a button and sends its taps to the parent. The listener is
 * added once at creation, and taps count from Initialize on.
 */
#include "kit/buttons/TextIconButton.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TextIconButton)

void TextIconButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_layerNoText, _checkMark, _button));
    fields.BindOptional(NAMED(_backText));
}

void TextIconButton::WhenCreated() { UIUtil::AddListener(_button, {this, &TextIconButton::OnTap}); }

void TextIconButton::Initialize(const Handle<SceneObject>& parent, const Setting& setting, bool isCheck)
{
    _parent = parent;
    _setting = setting;
    SetCheckMark(isCheck);
    // Without a record for the id both labels keep their text, yet the button still becomes
    // usable.
    if (const auto layer = Master().Get<MstWorldLayerRecord>().Get(setting.Id))
    {
        UIUtil::SetText(_backText, layer->NumberingName);
        UIUtil::SetText(_layerNoText, layer->NumberingName);
    }
    _isInit = true;
}

void TextIconButton::OnTap()
{
    // The listener exists before Initialize has run, so a tap may come while there is no parent or
    // setting yet.
    if (_isInit && _parent)
        _parent->Send(&IEventSystemTextIconButton::OnTapTextIconButton, this);
}

void TextIconButton::SetCheckMark(bool onOff) { UIUtil::SetDisplay(_checkMark, onOff); }

} // namespace App
