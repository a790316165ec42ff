#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A ribbon for the record book: with it the story of a world layer can be read once more. kit/BookMarkGet.json
class BookMarkGet final : public QelComponent
{
public:
    struct Setting
    {
        std::string Title; // empty: none
        int64_t WorldLayerId = 0;
        int64_t Count = 0;
    };

    void Setup(const Setting& setting);
    Routine PlayStart();
    Routine PlayOut();

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_root, _anim, _title, _textGetMessage, _textGetDetail, _image));
    }
    void WhenCreated() override { _root->SetActive(false); }

    Handle<SceneObject> _root;
    Handle<ClipPlayer> _anim; // "Default", "Loop", "Out"
    Handle<Label> _title, _textGetMessage, _textGetDetail;
    Handle<Image> _image;
    SpriteManager::LoadInfo _loadInfo;
};

// The same with a tap that sends it away: kit/BookMarkGetCanvas.json
class BookMarkGetCanvas final : public QelComponent
{
public:
    void Setup(const BookMarkGet::Setting& setting) { _bookMarkGet->Setup(setting); }
    Routine PlayStart(); // ends when it has gone

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_bookMarkGet, _tapScreen)); }

    Handle<BookMarkGet> _bookMarkGet;
    Handle<TapScreen> _tapScreen;
};

} // namespace App
