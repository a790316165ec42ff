#pragma once
#include "art/living/SpineManager.hpp"
#include "art/living/SpiritLoader.hpp"
#include "draws/GachaUnitInfo.hpp"
#include "draws/show/TapToSkip.hpp"
#include "engine/sequence/Director.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Base of what presents one coat or Glim: a sequence, which a tap cuts short, and at its end a last tap.
class GachaProduction : public QelComponent
{
public:
    Handle<SceneObject> BackgroundParent() const { return _backgroundParent; }
    Routine Play(Ref<GachaOpenData> unit, bool lookBack); // looking back shows only how it ends

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;

    virtual void Prepare(const GachaOpenData& unit) = 0; // which tracks play, and what is written there
    virtual void Greet(const GachaOpenData&) {}
    void ShowPerson(int64_t styleId, const Handle<SceneObject>& parent);

    Handle<Director> _director;
    SpiritLoader _spiritLoader;

private:
    Handle<GachaUnitInfo> _info;
    Handle<SceneObject> _backgroundParent;
    Handle<AppButton> _touchBlock; // all of the screen
    TapToSkip _tap;
    SpineManager::LoadInfo _spineLoadInfo;
};

// A coat that the player hadn't.
class GachaNewStyle final : public GachaProduction
{
    void Bind(SceneFields& fields) override;
    void Prepare(const GachaOpenData& unit) override;
    void Greet(const GachaOpenData& unit) override;
    Routine Speak(int64_t styleId);

    Handle<Label> _text; // what its owner says
    Handle<SceneObject> _spineParent;
};

// A Glim that the player hadn't.
class GachaNewSpirit final : public GachaProduction
{
    void Bind(SceneFields& fields) override;
    void Prepare(const GachaOpenData& unit) override;

    Handle<Label> _text; // the name of what it does for all
    Handle<SceneObject> _spiritRoot;
};

} // namespace App
