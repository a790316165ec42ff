#pragma once
#include "dialogs/Dialog.hpp"

namespace App
{

// People can grow further than before.
class OpenLvCapInfoDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class MessageType
    {
        Normal,
        LayerClear
    };
    void Initialize(int oldLv, int newLv, MessageType msgType);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_oldLvMaxNumText, _newLvMaxNumText, _message)); }

    Handle<Label> _oldLvMaxNumText, _newLvMaxNumText, _message;
};

} // namespace App
