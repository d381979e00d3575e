/*
 * Counts and cuts UTF-8 text, writes numbers and amounts in Chinese, parses "name = value" texts
 * and looks up captions. Both parsers split their text and hand the pieces to namedValues; they
 * differ in the separator and in whether null fields are kept. Caption maps are built on first use
 * and then only read, so no call affects the result of another.
 */
#include "game/Tools/TextTools.h"

#include <algorithm>
#include <map>

#include "engine/Words.h"
#include "game/config/EntityName.h"

namespace {
/// The fields "name = value" among the pieces.
Value namedValues(const std::vector<std::string>& pieces, bool skipNull) {
  Value fields = Value::table();
  for (std::string_view piece : pieces) {
    // Cuts at the first "=", so "a = b=c" gives `a` the value "b=c". A piece without "=" is
    // dropped, which means that a value can't contain the separator.
    const auto equals = piece.find('=');
    if (equals == piece.npos) continue;
    const auto value = trimmed(piece.substr(equals + 1));
    // With `skipNull` the field is left out altogether; without it, it is set to the empty text or
    // to "null" as written.
    if (!skipNull || !(value.empty() || value == "null")) fields.set(trimmed(piece.substr(0, equals)), value);
  }
  return fields;
}

template <class Key, class Given> std::string caption(const std::map<Key, const char*>& captions, const Given& key, const char* other = "") {
  const auto found = captions.find(Key(key));
  return found == captions.end() ? other : found->second;
}
}  // namespace

// A byte from 128 to 191, which can't begin a character, counts as 1, so loops over malformed text
// still move on. "天" begins with 229 and takes 3.
int TextTools::chsize(unsigned char lead) { return lead >= 240 ? 4 : lead >= 224 ? 3 : lead >= 192 ? 2 : 1; }

int TextTools::utf8len(std::string_view text) {
  int characters = 0;
  for (size_t at = 0; at < text.size(); at += size_t(chsize(text[at]))) ++characters;
  return characters;
}

// Of "a天b", first 2 and count 1 give bytes 1 to 4, "天". A `first` below 1 acts as 1.
std::string TextTools::utf8sub(std::string_view text, int first, int count) {
  size_t from = 0;
  for (; first > 1 && from < text.size(); --first) from += size_t(chsize(text[from]));
  size_t to = std::min(from, text.size());
  for (; count > 0 && to < text.size(); --count) to += size_t(chsize(text[to]));
  // A character cut off at the end can carry both offsets past the text. substr shortens too long
  // a count by itself but throws on a start beyond the end, hence the std::min.
  return std::string(text.substr(std::min(from, text.size()), to - from));
}

std::vector<std::string> TextTools::split(std::string_view text, std::string_view separator) {
  std::vector<std::string> fields;
  // An empty separator would be found at 0 each time and the loop would never end.
  if (text.empty() || separator.empty()) return fields;
  // "a,,b" gives "a", "" and "b"; what follows the last separator is added after the loop, so "a,"
  // gives "a" and "".
  for (size_t at; (at = text.find(separator)) != text.npos; text.remove_prefix(at + separator.size())) fields.emplace_back(text.substr(0, at));
  fields.emplace_back(text);
  return fields;
}

bool TextTools::endWithSuffix(std::string_view text, std::string_view suffix) { return !suffix.empty() && text.ends_with(suffix); }

std::string TextTools::getStrByNum(int n) {
  static const char* digits[] = {"", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
  static const std::pair<int, const char*> places[] = {{1000, "千"}, {100, "百"}, {10, "十"}, {1, ""}};
  if (n < 1 || n > 9999) return "";
  // 10 to 19 drop the leading "一": 12 is "十二", while 110 is still "一百一十".
  if (n >= 10 && n < 20) return std::string("十") + digits[n % 10];
  std::string text;
  bool gap = false;
  for (auto& [place, word] : places) {
    const int digit = n / place % 10;
    // A run of zeros gives one "零", and only between digits: 1005 is "一千零五", 105 is "一百零五", 100 is
    // "一百".
    if (digit > 0) text += (gap && !text.empty() ? "零" : "") + std::string(digits[digit]) + word;
    gap = digit == 0;
  }
  return text;
}

std::string TextTools::getResNumString(const Value& amount) {
  // The limit is 100000 although the unit is 10000, so 99999 is still written out. Negative
  // numbers and texts also pass unchanged.
  if (!amount.isNumber() || amount.real() < 100000) return amount.toText();
  const bool tenThousands = amount.real() < 100000000;
  // The division drops the remainder: 199999 becomes "19万".
  return std::to_string(amount.num() / (tenThousands ? 10000 : 100000000)) + (tenThousands ? "万" : "亿");
}

Value TextTools::parseJavaObj(std::string_view text) {
  const auto from = text.find('['), to = text.rfind(']');
  // Takes what lies between the first "[" and the last "]"; a text without such a pair is parsed
  // whole.
  if (from != text.npos && to != text.npos && from < to) text = text.substr(from + 1, to - from - 1);
  return namedValues(split(text, ","), true);
}

Value TextTools::parseJavaMap(std::string_view text) { return namedValues(split(text, "\n"), false); }

std::string TextTools::getEquipTypeByPos(int pos) {
  static const std::map<int, const char*> captions = {{1, "头盔"}, {2, "衣服"}, {3, "武器"}, {4, "鞋子"}, {5, "饰品"}, {6, "书籍"}};
  return caption(captions, pos);
}

std::string TextTools::getAtrrNameByType(std::string_view type) {
  static const std::map<std::string_view, const char*> captions = {
      {"HERO_POWER", "攻击"},      {"HERO_SKILL", "防御"},      {"HERO_LEAD", "统率"},      {"HERO_STRATEGY", "谋略"},
      {"HERO_INTEL", "体魄"},      {"HERO_CRIT", "暴击"},       {"HERO_DODGE", "闪避"},     {"HERO_HIT", "命中"},
      {"HERO_DAMAGE_PER", "加伤"}, {"HERO_SHIELD_PER", "免伤"}, {"HERO_ADD_SKILL", "技法"}, {"HERO_BASE", "基础属性"}};
  return caption(captions, type);
}

std::string TextTools::getGVGPeriodTips(int period) {
  static const std::map<int, const char*> captions = {{1, "国战公会报名倒计时"}, {2, "国战玩家报名倒计时"}, {3, "国战进行中"},  {4, "国战奖励结算中"},
                                                      {5, "国战休战阶段"},       {6, "等待奖励发放"},       {7, "国战休战阶段"}};
  // A period outside the map gets this text instead of "".
  return caption(captions, period, "今日无战斗");
}

std::string TextTools::getGVGFiefTips(bool open) { return open ? "封地关闭倒计时" : "封地开启倒计时"; }

std::string TextTools::getGVGGoldTips(int state) {
  static const std::map<int, const char*> captions = {{1, "活动结束倒计时"}, {2, "金矿关闭倒计时"}, {3, "活动开启倒计时"}};
  return caption(captions, state, "金矿开启倒计时");
}

Color TextTools::getCountryBkgColor(int countryId) {
  const auto& colors = qel::config::WW_countryBkg_colors;
  constexpr int kLastPlayerCountry = 5;
  // Negative ids take colour 0, ids up to 5 their own, higher ones colour 6, so the array needs at
  // least seven entries.
  return colors[countryId > kLastPlayerCountry ? 6 : size_t(std::max(countryId, 0))];
}
