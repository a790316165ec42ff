#pragma once

namespace App
{

// Whether a UTF-16 unit joins the character before it, so that a player sees one and not two.
bool IsCombiningMark(char16_t character);

} // namespace App
