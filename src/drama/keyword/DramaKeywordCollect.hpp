#pragma once
#include "drama/stage/DramaPart.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUIRubyText.hpp"

#include <array>

namespace App
{

// A word is written into the book. It stays until it is tapped away, even where lines go on by themselves.
class DramaKeywordCollect final : public DramaPart
{
public:
    Routine StartUiControl(Ref<const MstKeywordRecord> keyword, int32_t level);
    void OnTap() { _isTap = true; }

private:
    enum class Kind
    {
        Destiny,
        BondOrNormal
    };

    void Bind(SceneFields& fields) override;
    void Setup(const MstKeywordRecord& keyword, int32_t level);
    Routine InCollectAnim(Kind kind);
    Routine OutCollectAnim(Kind kind);
    Routine InInfoAnim();

    std::array<Handle<SceneObject>, 2> _keywordObjects; // what each kind has besides the word
    std::vector<Handle<QelUIRubyText>> _keywordRubyTexts;
    std::vector<Handle<Image>> _bookImages;
    Handle<Label> _keywordInfoText;
    Handle<SceneObject> _nullInfoText;
    Handle<ClipPlayer> _keywordAnimation, _infoTextAnimation;
    bool _isTap = false;
};

} // namespace App
