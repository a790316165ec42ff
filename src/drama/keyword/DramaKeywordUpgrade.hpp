#pragma once
#include "drama/stage/DramaPart.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUIRubyText.hpp"

#include <array>

namespace App
{

// A word that is known becomes somebody's. Stays until it is tapped away.
class DramaKeywordUpgrade final : public DramaPart
{
public:
    Routine Show(int64_t keywordId, int32_t beforeLevel, int32_t afterLevel);
    void OnTap() { _isTap = true; }

private:
    struct KeywordObject // one a route, in its colour
    {
        Handle<SceneObject> Root;
        std::vector<Handle<QelUIRubyText>> BeforeRubyKeywords, AfterRubyKeywords;
        Handle<Label> KeywordDescription;
        std::vector<Handle<Image>> BookImages;
        Handle<ClipPlayer> UpgradeAnimation;

        void Bind(SceneFields& fields);
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_keywordObjects, _infoRoot, _infoAnimation)); }
    void Setup(const KeywordObject& shown, const MstKeywordRecord& keyword, int32_t beforeLevel, int32_t afterLevel);
    Routine WaitForTap(Handle<ClipPlayer> player, std::string clip); // or for the clip's end, if it has a name

    std::array<KeywordObject, 2> _keywordObjects;
    Handle<SceneObject> _infoRoot;
    Handle<ClipPlayer> _infoAnimation;
    bool _isTap = false;
};

} // namespace App
