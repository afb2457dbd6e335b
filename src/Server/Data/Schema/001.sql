-- Uses only TEXT and BIGINT, which both databases have. Flags are 0 or 1, times are Unix milliseconds.

CREATE TABLE players (
  id TEXT PRIMARY KEY,
  seen BIGINT NOT NULL,
  document TEXT NOT NULL,
  notes TEXT NOT NULL,
  profile TEXT NOT NULL,
  name_lower TEXT UNIQUE,
  friend_code TEXT NOT NULL UNIQUE,
  velk TEXT UNIQUE,
  country TEXT NOT NULL,
  level BIGINT NOT NULL,
  wealth BIGINT NOT NULL,
  likes BIGINT NOT NULL DEFAULT 0,
  open_gallery BIGINT NOT NULL,
  last_level BIGINT NOT NULL,
  banned BIGINT NOT NULL DEFAULT 0,
  banned_images BIGINT NOT NULL DEFAULT 0
);
CREATE INDEX players_by_wealth ON players (wealth DESC, level DESC, id);
CREATE INDEX players_by_country ON players (country, wealth DESC, level DESC, id);
CREATE INDEX players_by_likes ON players (likes DESC);

CREATE TABLE devices (hash TEXT PRIMARY KEY, player TEXT NOT NULL);
CREATE INDEX devices_by_player ON devices (player);
CREATE TABLE accounts (id TEXT PRIMARY KEY, mail TEXT NOT NULL UNIQUE, password TEXT NOT NULL);
CREATE TABLE attempts (id TEXT PRIMARY KEY, key TEXT NOT NULL, status TEXT NOT NULL, account TEXT, until BIGINT NOT NULL);
CREATE TABLE codes (player TEXT PRIMARY KEY, hash TEXT NOT NULL, mail TEXT NOT NULL, tries BIGINT NOT NULL, until BIGINT NOT NULL);

CREATE TABLE waiting (id TEXT PRIMARY KEY, player TEXT NOT NULL, at BIGINT NOT NULL, what TEXT NOT NULL, data TEXT NOT NULL);
CREATE INDEX waiting_by_player ON waiting (player, at);
CREATE TABLE later (id TEXT PRIMARY KEY, player TEXT NOT NULL, due BIGINT NOT NULL, what TEXT NOT NULL, data TEXT NOT NULL);
CREATE INDEX later_by_player ON later (player, due);

CREATE TABLE signals (topic TEXT NOT NULL, kind TEXT NOT NULL, at BIGINT NOT NULL, PRIMARY KEY (topic, kind));
CREATE TABLE entries (
  player TEXT NOT NULL, at BIGINT NOT NULL, type BIGINT NOT NULL, id TEXT, payload TEXT, PRIMARY KEY (player, at)
);

CREATE TABLE friends (player TEXT NOT NULL, friend TEXT NOT NULL, since BIGINT NOT NULL, PRIMARY KEY (player, friend));
CREATE TABLE friend_requests (id TEXT PRIMARY KEY, sender TEXT NOT NULL, receiver TEXT NOT NULL, at BIGINT NOT NULL, UNIQUE (sender, receiver));
CREATE INDEX friend_requests_by_receiver ON friend_requests (receiver);

CREATE TABLE teams (
  id TEXT PRIMARY KEY,
  created BIGINT NOT NULL,
  name TEXT NOT NULL,
  name_lower TEXT NOT NULL,
  description TEXT NOT NULL,
  logo BIGINT NOT NULL,
  type BIGINT NOT NULL,
  required_level BIGINT NOT NULL,
  country TEXT NOT NULL,
  wealth BIGINT NOT NULL,
  moved BIGINT NOT NULL
);
CREATE INDEX teams_by_name ON teams (name_lower);
CREATE INDEX teams_by_wealth ON teams (wealth DESC, id);
CREATE INDEX teams_by_country ON teams (country, wealth DESC, id);
CREATE TABLE members (
  player TEXT PRIMARY KEY, team TEXT NOT NULL, role BIGINT NOT NULL, joined BIGINT NOT NULL, helps BIGINT NOT NULL DEFAULT 0, helped BIGINT NOT NULL DEFAULT 0
);
CREATE INDEX members_by_team ON members (team);
CREATE TABLE team_requests (id TEXT PRIMARY KEY, team TEXT NOT NULL, player TEXT NOT NULL, at BIGINT NOT NULL, words TEXT, UNIQUE (team, player));
CREATE TABLE lines (
  team TEXT NOT NULL, id TEXT NOT NULL, moved BIGINT NOT NULL, type BIGINT NOT NULL, author TEXT NOT NULL, entry TEXT NOT NULL, PRIMARY KEY (team, id)
);
CREATE INDEX lines_by_time ON lines (team, moved);

CREATE TABLE pools (
  id TEXT PRIMARY KEY, event TEXT NOT NULL, strength BIGINT NOT NULL, members BIGINT NOT NULL, opener TEXT NOT NULL, start BIGINT NOT NULL, result TEXT
);
CREATE INDEX pools_by_event ON pools (event, strength, id);
CREATE TABLE places (pool TEXT NOT NULL, player TEXT NOT NULL, team TEXT, points BIGINT NOT NULL, PRIMARY KEY (pool, player));
CREATE INDEX places_by_player ON places (player);
CREATE TABLE habits (player TEXT NOT NULL, template TEXT NOT NULL, a_day BIGINT NOT NULL, PRIMARY KEY (player, template));

CREATE TABLE offers (player TEXT NOT NULL, offer TEXT NOT NULL, activated BIGINT NOT NULL, bought BIGINT NOT NULL, event TEXT, PRIMARY KEY (player, offer));
CREATE TABLE receipts (token TEXT PRIMARY KEY, player TEXT NOT NULL, offer TEXT NOT NULL, at BIGINT NOT NULL);
CREATE TABLE pictures (id TEXT PRIMARY KEY, player TEXT NOT NULL, words TEXT NOT NULL, seed BIGINT NOT NULL, state TEXT NOT NULL, at BIGINT NOT NULL);
CREATE INDEX pictures_by_player ON pictures (player, at);
CREATE TABLE mints (id TEXT PRIMARY KEY, player TEXT NOT NULL, asset TEXT NOT NULL, number BIGINT NOT NULL, state TEXT NOT NULL);
CREATE INDEX mints_by_player ON mints (player);

CREATE TABLE replays (id TEXT PRIMARY KEY, player TEXT NOT NULL, at BIGINT NOT NULL, replay TEXT NOT NULL);
CREATE INDEX replays_by_player ON replays (player, at);
CREATE TABLE reports (id TEXT PRIMARY KEY, at BIGINT NOT NULL, record TEXT NOT NULL);
CREATE TABLE trackings (player TEXT NOT NULL, at BIGINT NOT NULL, build TEXT NOT NULL, type BIGINT NOT NULL, parameters TEXT NOT NULL);
CREATE INDEX trackings_by_time ON trackings (at);
CREATE INDEX trackings_by_player ON trackings (player, at);
CREATE TABLE keys (name TEXT PRIMARY KEY, xml TEXT NOT NULL);
