-- The amount that a purchase took from the practice purse; 0 for earlier purchases.
ALTER TABLE receipts ADD COLUMN cents BIGINT NOT NULL DEFAULT 0;
CREATE INDEX receipts_by_player ON receipts (player);
