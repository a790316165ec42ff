#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Base of what is asked before gear is spent. It closes its dialog by itself, as a Yes may lead to one more question.
//   if (co_await CheckDialogContent::Ask<WeaponLimitBreakItemCheckDialogContent>(weapon, materials))
class CheckDialogContent : public DialogContent
{
public:
    // The arguments are those of the content's Initialize.
    template <class Content, class... Args>
    static Reply<bool> Ask(Args... args)
    {
        return AskAbout(
            Content::Source, {Always, [args...](SceneObject* object) { object->Get<Content>()->Initialize(args...); }});
    }

protected:
    void SetTitle(MstMessageTypeEnum title) const; // of the dialog
    virtual std::string GetCaution() const = 0; // what a Yes has to know; empty for nothing
    virtual bool IsEmpty() const { return false; } // there is nothing to say Yes to

private:
    static Reply<bool> AskAbout(std::string content, Callback<void(SceneObject*)> setup);
    void Click(Dialog::ButtonType type) override;
    Routine AskAgain();
    void Leave(bool isYes);

    Answer<bool> _isYes;
    bool _isLeaving = false;
};

} // namespace App
