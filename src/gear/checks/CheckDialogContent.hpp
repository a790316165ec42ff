#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Base of what is asked before gear is spent. It closes its dialog by itself, as a Yes may lead to one more question.
//   const Answer<bool> isYes;
//   co_yield CheckDialogContent::Ask<WeaponLimitBreakItemCheckDialogContent>(isYes, weapon, materials);
class CheckDialogContent : public DialogContent
{
public:
    Callback<void()> OnTapYes, OnTapNo; // once, whatever else was asked in between

    // The arguments are those of the content's Initialize.
    template <class Content, class... Args>
    static Routine Ask(Answer<bool> isYes, Args... args)
    {
        return AskAbout(Content::Source,
            {Always, [isYes, args...](SceneObject* object)
                {
                    const auto content = object->Get<Content>();
                    content->OnTapYes = {Always, [isYes] { *isYes = true; }};
                    content->Initialize(args...);
                }});
    }

protected:
    void SetTitle(MstMessageTypeEnum title) const; // of the dialog
    virtual std::string GetCaution() const = 0; // what a Yes has to know; empty for nothing
    virtual bool IsEmpty() const { return false; } // there is nothing to say Yes to

private:
    static Routine AskAbout(const std::string& content, Callback<void(SceneObject*)> setup);
    void Click(Dialog::ButtonType type) override;
    Routine AskAgain();
    void Leave(const Callback<void()>& tell);

    bool _isLeaving = false;
};

} // namespace App
