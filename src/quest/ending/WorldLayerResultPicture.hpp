#pragma once
#include "core/QelComponent.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "drama/portrait/DramaCharaManager.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/common.hpp"

namespace App
{

class TapScreen;

// What stays of a town is a picture of the crew in front of it, with a line about how it ended. The player may show it
// to others.
class WorldLayerResultPicture final : public QelComponent
{
public:
    struct Setting
    {
        int64_t GetStyleId = 0; // who joined for the answer stands on the right
        int64_t BattleMvpStyleId = 0, BattleSubMvpStyleId = 0; // of the crew: on the left; in the middle
        int64_t WorldLayerId = 0;
        bool KeyCharaDramaComplete = false; // all stories of those who stand for the answer were read
        bool AllDestinyWordEvolution = false; // then there are three of them, and they are glad
        MstDestinyRouteTypeFlags RouteType{};
        Handle<App::TapScreen> TapScreen;
    };
    Routine Play(Setting setting);

    // Who is on the picture, from left to right; 0 for nobody.
    struct Charas
    {
        int64_t Left = 0, Center = 0, Right = 0;
        bool IsFixed = false; // whoever played; the story ends with them
        bool operator==(const Charas&) const = default;
    };
    static Charas GetCharas(const Setting& setting, const MasterdataAccessor& master);
    static std::string GetEndingText(const Setting& setting, const MasterdataAccessor& master);

private:
    void Bind(SceneFields& fields) override;
    void WhenDestroyed() override;
    Routine LoadPlace(Setting setting);
    Routine LoadPortraits(Charas charas, bool isGlad);
    void RequestPortrait(int64_t charaId, SceneObject* root, bool isGlad);
    Routine AskUpload(Setting setting);
    static Reply<bool> Upload(Setting setting);

    struct Portrait
    {
        Ref<DramaCharaManager::IDramaCharaPrefab> Chara;
        Handle<SceneObject> Root;
    };

    Handle<SceneObject> _root, _charaLeftRoot, _charaCenterRoot, _charaRightRoot, _nullFrame;
    Handle<Image> _imgBg;
    Handle<Label> _toBeContinuedText;
    Handle<ClipPlayer> _anim; // "Default", "Out"
    std::vector<Portrait> _portraits;
    Ref<ILoadState> _background; // keeps it
};

} // namespace App
