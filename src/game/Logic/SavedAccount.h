#pragma once
#include <string>
#include <vector>

#include "engine/Value.h"

/// The accounts used on this device, by name. Their passwords and tokens lie in the system's keyring, the rest in the storage.
class SavedAccount {
 public:
  /// Reads what is stored.
  SavedAccount();

  /// Keeps a token record {`uId`, `token`, `expire`, `account`, `passwd`} in place of the account's earlier entry, as used now.
  void set(const Value& token);
  /// The token record of an account; nothing if it isn't saved or incomplete.
  Value token(const std::string& account) const;
  /// The whole entry {`token`, `ms`, `usrLv`}, or nothing.
  Value entry(const std::string& account) const;
  /// Marks an account as used now.
  void visit(const std::string& account);
  void setAccountUsrLv(const std::string& account, const Value& usrLv);
  /// The names, most recently used first.
  std::vector<std::string> accounts() const;

 private:
  void save() const;
  Value tokens_ = Value::table();
};
