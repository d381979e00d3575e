#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Value.h"

/// Characters, numbers in words, and the fixed captions that screens share. A caption is "" for a key it doesn't know.
class TextTools {
 public:
  /// Bytes that are read of what somebody has written, far more than the game lets him write.
  static constexpr size_t kLongest = 20000;

  /// Bytes of the character that begins with that byte.
  static int chsize(unsigned char lead);
  /// Number of characters of a UTF-8 text.
  static int utf8len(std::string_view text);
  /// That many characters from the first-th on, counted from 1; fewer at the end of the text.
  static std::string utf8sub(std::string_view text, int first, int count);
  /// The fields between the separators, empty ones too; none for an empty text.
  static std::vector<std::string> split(std::string_view text, std::string_view separator);
  static bool endWithSuffix(std::string_view text, std::string_view suffix);

  /// A number from 1 to 9999 in Chinese: "一百零五".
  static std::string getStrByNum(int n);
  /// An amount as screens write it: "99999", "10万", "1亿"; "" for nothing.
  static std::string getResNumString(const Value& amount);

  /// The fields of a text "name[a = x, b = y]"; "null" and empty ones are left out.
  static Value parseJavaObj(std::string_view text);
  /// The fields of lines "name = value", as the native side sends results.
  static Value parseJavaMap(std::string_view text);

  /// Equipment slot 1 to 6.
  static std::string getEquipTypeByPos(int pos);
  /// Hero attribute such as "HERO_POWER".
  static std::string getAtrrNameByType(std::string_view type);
  /// What the countdown of a period of the country war leads to.
  static std::string getGVGPeriodTips(int period);
  static std::string getGVGFiefTips(bool open);
  /// The same for a state of the gold mine.
  static std::string getGVGGoldTips(int state);
  /// The colour behind a country's name on the world map.
  static Color getCountryBkgColor(int countryId);
};
