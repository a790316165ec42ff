#pragma once
#include "core/actor/Actor.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/keyword_names.hpp"
#include "ui/QelUIRubyText.hpp"
#include "ui/UIUtil.hpp"

#include <array>

namespace App
{

// One of the words that may be the answer, or a shrug in its place. Also the large one that is asked about once more.
class DramaKeywordChoiceItem final : public Actor
{
public:
    DramaKeywordChoiceItem() : Actor(ActorGroup::Object) {}

    void SetKeyword(int index, int64_t keywordId, int32_t level, Callback<void(int)> onChosen);
    void SetKeyword(int64_t keywordId, int32_t level); // only to be looked at
    int Index() const { return _index; }

    Routine ShowSelect();
    Routine ShowConfirm() { return UIUtil::WaitForPlayAnimation(_animation, "In02"); }
    Routine Select() { return UIUtil::WaitForPlayAnimation(_animation, "Select"); }
    Routine Hide() { return Leave("Out"); }
    Routine Back() { return Leave("Back"); }

private:
    enum class Kind
    {
        Blank,
        BondOrNormal,
        DestinyBad,
        DestinyGoodA,
        DestinyGoodB
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void SetKeywordCore(int64_t keywordId, int32_t level);
    static Kind GetKind(const MstKeywordRecord& keyword, int32_t level);
    void SetButtons(bool isInteractable);
    Routine Leave(std::string clip);
    void OnClick();
    void OnClickInfo();
    void OnInfoClosed() { UIUtil::SetButtonInteractable(_button, true); }

    Handle<AppButton> _button, _infoButton;
    std::array<Handle<SceneObject>, 5> _keywordObjects; // one a kind
    std::vector<Handle<QelUIRubyText>> _keywordRubyTexts;
    Handle<ClipPlayer> _animation;

    int _index = -1;
    Callback<void(int)> _callback;
    int64_t _keywordId = 0;
    int32_t _keywordLevel = 0;
};

} // namespace App
