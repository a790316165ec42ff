#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Template.hpp"
#include "records/user/progress.hpp"

namespace App
{

class KeywordInfoWindow;

// Explains a word over the list in which it was tapped.
class WordWindow
{
public:
    // It opens below the first object; the other one keeps touches off the list meanwhile.
    void Setup(Handle<SceneObject> windowRoot, Handle<SceneObject> touchBlock);
    // False, with a notice, for a word of which there is too little to tell.
    bool Open(
        const Ref<const Template>& source, const Ref<const KeywordData>& keyword, const Callback<void()>& onClose);
    void Close();

private:
    Handle<SceneObject> _windowRoot, _touchBlock;
    Handle<KeywordInfoWindow> _window;
};

} // namespace App
