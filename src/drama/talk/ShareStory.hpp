#pragma once
#include "sns/SnsContents.hpp"

namespace App
{

// What a picture of the story tells: who has just spoken, and what they said.
SnsContents::Data TellStory();

} // namespace App
