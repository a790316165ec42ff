#pragma once
#include "home/login/BonusItem.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "records/master/home.hpp"

namespace App
{

// A sheet with a stamp for each day that the player came. Today's is stamped before their eyes, and what it brings
// comes out of a chest.
class LoginBonusSheet : public QelComponent
{
public:
    // Behind the loading cover, which goes when all is there. Ends at once when nothing is due on that day.
    Routine Play(Ref<const MstLoginBonusRecord> bonus, int32_t targetDay, Handle<SceneObject> canvasRoot);

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;

    virtual BonusItem* MakeCell(int32_t day) = 0; // none when the sheet has no room for it
    virtual Routine SetUp(Ref<const MstLoginBonusRecord> bonus) = 0; // ends when everything can be seen
    virtual void Speak(const MstLoginBonusMessageRecord* message) = 0; // none: there is nothing left to say
    virtual float GetReadingTime() const { return 0; } // seconds for the last words

private:
    void SpeakNext();

    Handle<ClipPlayer> _animation; // "In", "Out"
    Handle<AppButton> _touchBlock;
    Ref<const Template> _resultItemGetTemplate;

    List<Ref<const MstLoginBonusMessageRecord>> _messageList; // still to be said
    Handle<ResultItemGet> _itemGet;
    bool _isTap = false;
};

} // namespace App
