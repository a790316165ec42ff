#pragma once
#include "base/Text.hpp"
#include "dialogs/DialogContent.hpp"

namespace App
{

// Base of what changes the player's own tags. The dialog stays open until the server has taken them.
class HashTagDialogContent : public DialogContent
{
public:
    void Click(Dialog::ButtonType type) override;

protected:
    static Ref<Dialog::Setting> MakeSetting(const std::string& content, MstMessageTypeEnum yes);
    virtual List<Text> GetChosen() const = 0; // all three, as they will be

    Callback<void()> _onComplete;

private:
    Routine Send();
};

} // namespace App
